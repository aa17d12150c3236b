using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>What the player can choose on the profile's page.</summary>
public enum ProfileTab
{
    Portrait,
    Frame,
    Badge,
}

/// <summary>
/// The player's profile: the player on a street, a row with the player's portrait and name, and portraits, frames and badges to choose
/// from. In a wide window, these choices are beside the street.
/// </summary>
public sealed class ProfilePage : Component
{
    /// <summary>Distance from the upper edge of a tall window to the street (`Ground`), and to the player's feet (`Feet`).</summary>
    const float Ground = 350, Feet = 668;

    /// <summary>
    /// `Above`: Distance from the upper edge of a tall window to the plate behind the portraits, frames and badges. `Head`: Height of the
    /// plate's upper part, with the player's name and the tabs.
    /// </summary>
    const float Above = 776, Head = 232;

    /// <summary>
    /// Sizes in a wide window. `WideWidth`: Width of the plate. `WideMargin`: Margin beside and below the plate. `WideDown`: Distance from
    /// the upper edge to the street, in addition to the scaled `Ground`.
    /// </summary>
    const float WideWidth = 1080, WideMargin = 72, WideTopMargin = 230, WideStreetScale = 1.9f, WideDown = 110;

    SceneObject street = null!, plate = null!, choice = null!, info = null!;
    Tabs tabs = null!;
    SceneObject? player;
    Vector2 window;

    public static Page Open(ProfileTab tab = ProfileTab.Portrait)
    {
        var page = Ui.FullPage("Profile");
        page.Body.Add<ProfilePage>(profile => profile.Make(page, tab));
        page.Open();
        return page;
    }

    protected override void OnLateFrame()
    {
        if (window != World.View.Size)
            Arrange();
    }

    void Make(Page page, ProfileTab tab)
    {
        MakeStreet();
        plate = Ui.Element(Owner, "Plate", 0, 0);
        plate.Add<Plate>(it => it.Make = WidgetPictures.BoardGround);

        var row = Ui.Tile(plate, 900, 176, Tone.Green).At(0, 0, 0.5f, 1);
        OwnFace.Put(row, 112).At(108, 5, 0);
        Ui.Label(row, " ", style: TextStyles.On(Tone.Green, 64) with { HorizontalAlign = TextAlign.Start, IsRichText = false })
            .In(520, 100).At(464, 5, 0)
            .BindText(() => UserProfileManager.Name).Owner.Name = "Name";
        Ui.Button(row, Icon.Edit, Tone.Blue, NamePage.Open, 116).At(-92, 2, 1).ShowWhile(() => UserProfileManager.CanChangeName)
            .Owner.Name = "Edit name";

        string[] names = BadgeSettings.IsOn ? ["Portrait", "Frame", "Badge"] : ["Portrait", "Frame"];
        tabs = Ui.DeepTabs(plate, at => Choose((ProfileTab)at), 942, 96, Tone.Blue, [.. names.Select(name => (name, (Icon?)null))])
            .At(0, -164, 0.5f, 1);
        choice = Ui.Element(plate, "Choice", 0, 0);

        page.Closed += ClaimDueBadges;
        page.CloseButton = Ui.Button(Owner, Icon.Close, Tone.Red, page.Close, 116).At(-92, -92, 1, 1);
        info = Ui.Button(Owner, Icon.Info, Tone.Blue, BadgeRoads.Explain, 116).At(92, -92, 0, 1).Owner;
        Arrange();
        ShowPlayer();
        this.Listen<ProfileChanged>(ShowPlayer);
        tabs.Chosen = Math.Min((int)tab, names.Length - 1);
        Choose((ProfileTab)tabs.Chosen);
    }

    void MakeStreet()
    {
        Ui.Element(Owner, "Sky", 0, 0).At(0, 0).Add<StreetSky>();
        street = Ui.Element(Owner, "Street", 0, 0);
        AddStrip(Town.Skyline, 60);
        AddStrip(Town.Shops, 0);
        AddStrip(Town.Ground(SeasonWeather.CurrentSeason), 0);
        Ui.UnscaledPicture(street, Town.Tree(0, SeasonWeather.CurrentSeason)).At(-450, -250);
        Ui.UnscaledPicture(street, Town.BusStop).At(400, -330);
        Ui.UnscaledPicture(street, Town.Bush(0, SeasonWeather.CurrentSeason)).At(-470, -400);

        void AddStrip(Picture picture, float y) =>
            Ui.Element(street, picture.Name, 0, 0).At(0, y).Add<StreetStrip>(strip => strip.Picture = picture);
    }

    /// <summary>Arranges everything for the current size of the window.</summary>
    void Arrange()
    {
        window = World.View.Size;
        if (BoardView.IsWide)
        {
            street.LocalScale = new(WideStreetScale);
            street.At((window.X - WideWidth - WideMargin) / 2, -Ground * WideStreetScale - WideDown, 0, 1);
            var height = window.Y - WideTopMargin - WideMargin;
            plate.Box!.At(Vector2.One, new(-WideMargin - WideWidth / 2, -WideTopMargin - height / 2), new(WideWidth, height));
            choice.Box!.Fill(Head, 24);
            return;
        }
        street.LocalScale = Vector3.One;
        street.At(0, -Ground, 0.5f, 1);
        plate.Box!.Fill(Above, -100);
        choice.Box!.Fill(Head, 100);
        plate.Box.ExtraSize = plate.Box.ExtraSize with { X = 30 };
    }

    /// <summary>
    /// Shows the person from the player's portrait on the street. When the player chooses another portrait, the new person hops in.
    /// </summary>
    void ShowPlayer()
    {
        var who = UserProfileManager.Portrait;
        if (player is { IsAlive: true } before && before.Name == who.Name)
            return;
        player?.Destroy();
        player = Ui.Element(street, who.Name, 0, 0).At(0, Ground - Feet);
        Ui.UnscaledPicture(player, People.Shadow).LocalScale = new(2.55f);
        var figure = Ui.UnscaledPicture(player, People.Of(who.Look, who.Clothes, 2, Pose.Cheer, mood: Mood.Joy));
        figure.LocalScale = new(2.55f);
        figure.JumpLocalTo(default, 90, 1, 0.35).RealTime();
        player.Add<WhenDrawn>();
    }

    /// <summary>Gives the player the badges that are due, in case the page was closed before the animation reached them.</summary>
    void ClaimDueBadges()
    {
        if (choice.GetBelow<BadgeRoads>() is not { } roads)
            return;
        // Stops the animation, so that the badges don't change while the page disappears.
        roads.Destroy();
        while (BadgePoints.IsGoalReached)
            BadgePoints.ClaimBadge();
    }

    void Choose(ProfileTab tab)
    {
        info.IsActive = tab == ProfileTab.Badge;
        choice.DestroyChildren();
        var it = Ui.Element(choice, $"{tab}", 0, 0);
        it.Box!.Fill();
        switch (tab)
        {
            case ProfileTab.Portrait:
                PortraitCell.Fill(it);
                break;
            case ProfileTab.Frame:
                it.Add<FrameCards>();
                it.Add<WhenDrawn>();
                break;
            default:
                it.Add<BadgeRoads>();
                it.Add<WhenDrawn>();
                break;
        }
    }
}
