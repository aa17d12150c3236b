using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

// Creates the passengers of a level.
partial class CustomerControl
{
    /// <summary>The first level with an important passenger, unless the remote settings list the levels that have one.</summary>
    const int FirstVipLevel = 22;

    readonly HashSet<CustomerF> vips = [];

    int count;

    /// <summary>
    /// Chooses the important passengers of a level. Every tenth level has some, unless the remote settings list the IDs of other levels.
    /// Each vehicle gets one: the first ordinary passenger in the second half of its line. There is none if the level introduces something
    /// new, or if the player has already run out of time or been paid by an important passenger in this level.
    /// </summary>
    internal void ChooseVips(int level, IEnumerable<LevelDesign> designs)
    {
        if (RemoteManager.instance is not { } remote || !remote.VIP() || Attempt.IsRepeated || !IsVipLevel(level, remote.VipIdList())
            || Introduction.For(level, designs.First()) != null)
            return;
        foreach (var line in designs.Select(design => design.customerSiralistesi))
            if (line.Skip(line.Count / 2).FirstOrDefault(IsOrdinary) is { } passenger)
                vips.Add(passenger);

        static bool IsOrdinary(CustomerF passenger) =>
            passenger is { id: not CustomerF.Covered, customerSiralistesi: < CustomerF.Driver };
    }

    /// <param name="level">The ID of the level.</param>
    /// <param name="list">The IDs of the levels with important passengers, or an empty text if every tenth level has some.</param>
    static bool IsVipLevel(int level, string list)
    {
        if (list != "")
            return list.Split(',').Any(id => int.TryParse(id, out var known) && known == level);
        var number = LevelManager.CurrentLevel;
        return number >= FirstVipLevel && number % 10 == FirstVipLevel % 10;
    }

    Customer Create(CustomerF entry, int door, SeatPanel panel)
    {
        var customer = new SceneObject($"Passenger {count}", Owner).Add<Customer>(it =>
        {
            it.colorNumber = entry.customerSiralistesi;
            it.Number = count;
            // The passenger keeps this outfit when another vehicle comes.
            it.Outfit = CustomerLook.OutfitOf(it.colorNumber, panel.Vehicle);
            if (vips.Contains(entry))
                it.Hat = (Hat)World.Random.Next(1, Enum.GetValues<Hat>().Length);
            else if (entry.customerSiralistesi == (int)SeatColorEnum.Blue && DynamicQuest.HasFestiveHats)
                it.Hat = Hat.Festive;
        });
        count++;
        if (entry.IsCovered)
            customer.LockCustomer();
        if (door == 0 && (customer.sofer || customer.yasli)
            && World.Preferences.TryMarkFirstTime(customer.sofer ? "first_sofor" : "first_yasli"))
            customer.Owner.Add<SeatWish>(wish => wish.Customer = customer);
        return customer;
    }
}
