using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Keeps the pieces of one screen for their next use. Their parent and whether they are active is up to the screen.</summary>
public sealed class SimpleObjectPool<T>(Template template, SceneObject freeParentHolder) where T : Component
{
    private readonly Stack<T> stackFree = [];
    private readonly List<T> listItems = [];

    public T CreateItem()
    {
        var item = stackFree.TryPop(out var free) ? free : template.Instantiate<T>();
        listItems.Add(item);
        return item;
    }

    public void FreeObject(T item)
    {
        if (listItems.Remove(item))
            PutAway(item);
    }

    public void FreePool()
    {
        foreach (var item in listItems)
            PutAway(item);
        listItems.Clear();
    }

    private void PutAway(T item)
    {
        item.Object.SetParent(freeParentHolder, keepWorldPlace: false);
        stackFree.Push(item);
    }
}
