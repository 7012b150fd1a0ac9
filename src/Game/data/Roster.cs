using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The ships and drones as our artist lists them, in assets/data/roster.json. The catalogues are made from it.</summary>
public class Roster : DataAsset
{
    public List<Ship> ships = [];
    public List<Drone> drones = [];

    public class Ship
    {
        public IMountInfo.MountType type;
        public string name = "";
        public ICharacterController.Element element;

        /// <summary>Without the number of the step.</summary>
        public string picture = "";

        /// <summary>Pictures from the plainest to the grandest.</summary>
        public int steps = 1;
    }

    public class Drone
    {
        public IPetInfo.PetType type;
        public string name = "";
        public ICharacterController.Element element;
        public string picture = "";
        public int rarity = 1;
    }
}
