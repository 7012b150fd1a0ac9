namespace Cindertide.Game;

/// <summary>How far the player came in the gifts for beginners; see <see cref="NewStarterPackMeta"/>.</summary>
public partial class NewStartPackSaveData : IHomeFeature
{
    private bool initedFirstNodes;

    /// <summary>Those that wait, and those that are open, in the order in which they came. The operators' design arrives later than the save: what has none is passed over, and kept.</summary>
    public List<NewStarterPackBoughtNodeData> processingNodes = [];

    /// <summary>Those that nobody took in time.</summary>
    private List<NewStarterPackBoughtNodeData> endedNodes = [];

    public List<string> seenNodeIds = [], triggeredByStage = [];

    public bool IsOnHome => GetAvailablesPacks().Count > 0;

    public NoticeBadgeType Notice => Unseen != null ? NoticeBadgeType.Red : NoticeBadgeType.None;

    /// <summary>Of the one that goes first, on its last day.</summary>
    public DateTime? Ends => processingNodes.Where(held => held is { activated: true, Design.IsForever: false } && held.EndTime < Now.AddDays(1)).Min(held => (DateTime?)held.EndTime);

    public NewStarterPackNodeDesign? Unseen => GetAvailablesPacks().Find(pack => !seenNodeIds.Contains(pack.nodeId));

    private static DateTime Now => DateTimeHelper.Instance.GetTimeNow();

    /// <summary>Those that can be taken now.</summary>
    public List<NewStarterPackNodeDesign> GetAvailablesPacks()
    {
        CheckExpiredPack();
        return [.. processingNodes.Where(held => held.activated).Select(held => held.Design).OfType<NewStarterPackNodeDesign>()];
    }

    /// <summary>Null for one that is not held.</summary>
    public NewStarterPackBoughtNodeData? GetProcessingNode(string nodeId) => processingNodes.Find(held => held.nodeId == nodeId);

    public void AddSeenNode(string nodeId)
    {
        if (seenNodeIds.Contains(nodeId))
            return;
        seenNodeIds.Add(nodeId);
        ApplicationManager.enableSave = true;
    }

    /// <summary>None opens later, or stands open longer, than its design says. One that is not over after all comes back in the place of those that followed it.</summary>
    public void CheckAndFixDateTimeBug()
    {
        foreach (var held in processingNodes)
        {
            held.activeDurationTime = held.activeDurationTime.WithinCalendar();
            var former = NewStarterPackMeta.Current.GetNodeDesignFromId(held.preNodeId);
            // The operators' list can still be on its way.
            if (former != null || held.preNodeId == "")
                held.activeCooldownTime = held.activeCooldownTime.WithinCalendar(former?.nextPackCooldown ?? 0);
        }
        // The earliest first: with it goes whatever ended after it.
        while (endedNodes.Find(static ended => ended is { Design: not null, IsOver: false }) is { } ended)
        {
            Forget(ended.nodeId);
            processingNodes.Add(ended);
        }
    }

    /// <inheritdoc cref="DataManager.MakeUpFor"/>
    public void MakeUpFor(TimeSpan lack)
    {
        foreach (var held in processingNodes.Concat(endedNodes))
            (held.activeDurationTime, held.activeCooldownTime) = (held.activeDurationTime + lack, held.activeCooldownTime + lack);
    }

    /// <summary>It is taken, and leads on.</summary>
    public void OnBuyNode(string nodeId)
    {
        if (NewStarterPackMeta.Current.GetNodeDesignFromId(nodeId) is not { } node)
            return;
        // Whoever goes on leaves behind all that was there before.
        for (var former = GetProcessingNode(nodeId); former != null; former = endedNodes.Find(ended => ended.nodeId == former.preNodeId))
            endedNodes.Remove(former);
        processingNodes.RemoveAll(held => held.nodeId == nodeId);
        Follow(node, node.ifBuyNodeIds, NewStartPackPreNodeStatus.Purchased, Now);
    }

    /// <summary>There are gifts, and the design knows none of them: the player's first start had another one, as the operators' had not come.</summary>
    private bool IsOfAnotherList => processingNodes.Count + endedNodes.Count > 0 && !processingNodes.Concat(endedNodes).Any(static held => held.Design != null);

    /// <summary>With all that it has led to.</summary>
    private void Forget(string nodeId)
    {
        processingNodes.RemoveAll(held => held.nodeId == nodeId);
        endedNodes.RemoveAll(ended => ended.nodeId == nodeId);
        foreach (var next in processingNodes.Concat(endedNodes).Where(next => next.preNodeId == nodeId).ToList())
            Forget(next.nodeId);
    }

    /// <summary>Brings everything to the present moment. One that follows opens at the next look at the earliest.</summary>
    private void CheckExpiredPack()
    {
        var design = NewStarterPackMeta.Current;
        if (!initedFirstNodes || IsOfAnotherList)
        {
            initedFirstNodes = true;
            foreach (string id in design.startNodeIds.Where(id => !seenNodeIds.Contains(id)))
                Add(new() { nodeId = id, activeDurationTime = Now });
        }
        foreach (var node in design.nodeDatas.Where(node => node.triggerByStage && !triggeredByStage.Contains(node.nodeId) && DataManager.Instance.storyModeData.currentMap >= node.unlockStage))
        {
            if (Add(new() { nodeId = node.nodeId, activated = true, activeDurationTime = Now }))
                triggeredByStage.Add(node.nodeId);
        }
        List<NewStarterPackBoughtNodeData> gone = [];
        foreach (var held in processingNodes)
        {
            if (held.IsOver)
                gone.Add(held);
            else if (!held.activated && held.activeCooldownTime <= Now && held.Design is { IsReachRequire: true })
                (held.activated, held.activeDurationTime, ApplicationManager.enableSave) = (true, Now, true);
        }
        // Whoever still stands here is not followed by himself.
        var following = gone.ConvertAll(held => (held.Design!, held.EndTime, Next: held.Design!.ifExpireNodeIds.FindAll(id => GetProcessingNode(id) == null)));
        processingNodes.RemoveAll(gone.Contains);
        endedNodes.RemoveAll(ended => gone.Exists(other => other.nodeId == ended.nodeId));
        endedNodes.AddRange(gone);
        following.ForEach(last => Follow(last.Item1, last.Next, NewStartPackPreNodeStatus.TimeExpired, last.EndTime));
    }

    private void Follow(NewStarterPackNodeDesign node, List<string> next, NewStartPackPreNodeStatus reason, DateTime from) => next.ForEach(id => Add(new()
    {
        nodeId = id, preNodeId = node.nodeId, preNodeStatus = reason, activeCooldownTime = from.AddSafely(node.nextPackCooldown),
    }));

    /// <summary>False for one that is held already.</summary>
    private bool Add(NewStarterPackBoughtNodeData node)
    {
        if (GetProcessingNode(node.nodeId) != null)
            return false;
        processingNodes.Add(node);
        ApplicationManager.enableSave = true;
        return true;
    }
}

public enum NewStartPackPreNodeStatus
{
    None,
    Purchased,
    TimeExpired,
}

/// <summary>A gift that waits for its time, or stands open.</summary>
public class NewStarterPackBoughtNodeData
{
    public string nodeId = "";

    /// <summary>Which one has led here, and how; none for those that come by themselves.</summary>
    public string preNodeId = "";

    public NewStartPackPreNodeStatus preNodeStatus;

    public bool activated;

    /// <summary>Since when it is open.</summary>
    public DateTime activeDurationTime;

    /// <summary>It does not open before.</summary>
    public DateTime activeCooldownTime;

    /// <summary>Null for one that the operators have taken away.</summary>
    internal NewStarterPackNodeDesign? Design => NewStarterPackMeta.Current.GetNodeDesignFromId(nodeId);

    public DateTime EndTime => Design is { } node ? activeDurationTime.AddSafely(node.duration) : DateTime.MinValue;

    internal bool IsOver => activated && Design is { IsForever: false } && EndTime <= DateTimeHelper.Instance.GetTimeNow();
}
