using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>Shows a card for each portrait frame, including the one that the player may still have to win.</summary>
public sealed class FrameCards : Component
{
    const float Width = 456, Height = 690;

    protected override void OnCreate()
    {
        Show();
        this.Listen<ProfileChanged>(Show);
    }

    void Show()
    {
        Owner.DestroyChildren();
        Put(-243, "Plain", 0, "");
        Put(243, "Laurel", Face.Laurel, "Win it in the Champions League");
    }

    void Put(float x, string name, int frame, string wonIn)
    {
        var isOpen = UserProfileManager.Frames.Contains(frame) || frame == 0;
        // Frames with any other number look like the plain frame.
        var isWorn = frame == (UserProfileManager.Frame == Face.Laurel ? Face.Laurel : 0);
        var it = Ui.Tile(Owner, Width, Height, isOpen ? Tone.Cream : Tone.Navy).At(x, -Height / 2 - 6, 0.5f, 1);
        it.Name = name;
        var who = UserProfileManager.Portrait;
        if (isOpen)
        {
            Ui.Picture(it, WidgetPictures.Halo(230, Tone.Green.Light.Fade(isWorn ? 0.8f : 0))).At(0, 106);
            Ui.Portrait(it, who, frame, UserProfile.NoBadge, 290).At(0, 106);
            it.Add<Button>(button => button.Tapped = () => UserProfileManager.ChooseFrame(frame));
        }
        else
        {
            Ui.Picture(it, WidgetPictures.Laurel(Tone.Grey, Tone.Grey, 224)).At(0, 96);
            Ui.Picture(it, WidgetPictures.Face(who, 224)).At(0, 96);
        }
        Ui.Label(it, name, style: isOpen ? Letters.Plain(56) : Letters.On(Tone.Navy, 56)).In(Width - 60, 70).At(0, -152);
        var word = isWorn ? "In use" : isOpen ? "Tap to use" : wonIn;
        Ui.Label(it, word, style: Letters.Plain(42, isOpen ? Letters.Pale : Letters.PaleOnNavy)).In(Width - 70, 110, wrap: true).At(0, -244);
        if (isWorn)
            Ui.Tick(it, 80).At(-60, -60, 1, 1);
        else if (!isOpen)
            Ui.Icon(it, Icon.Lock, 96).At(-64, -74, 1, 1);
    }
}
