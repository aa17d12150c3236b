/*
 * Builds a plain and a laurel card from the player's profile, once on creation and again at each
 * ProfileChanged. A tap on an open card only calls ChooseFrame; the cards themselves change when
 * that event arrives.
 */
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
        // Show runs repeatedly, so without this new cards would pile up on the old ones.
        Owner.DestroyChildren();
        // The centres are 486 apart and each card is 456 wide, which leaves a gap of 30.
        AddCard(-243, "Plain", 0, "");
        AddCard(243, "Laurel", FramedPortrait.LaurelFrame, "Win it in the Champions League");
    }

    void AddCard(float x, string name, int frame, string wonIn)
    {
        // Frame 0 is open even if OwnedFrames doesn't list it.
        var isOpen = UserProfileManager.OwnedFrames.Contains(frame) || frame == 0;
        // Frames with any other number look like the plain frame.
        var wornFrame = UserProfileManager.Frame == FramedPortrait.LaurelFrame ? FramedPortrait.LaurelFrame : 0;
        // With an unknown stored frame, wornFrame is 0, so the plain card is marked.
        var isWorn = frame == wornFrame;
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
        Ui.Label(it, name, style: isOpen ? TextStyles.Plain(56) : TextStyles.On(Tone.Navy, 56)).In(Width - 60, 70).At(0, -152);
        // Being worn takes precedence over being open, here and for the tick below.
        var note = isWorn ? "In use"
            : isOpen ? "Tap to use"
            : wonIn;
        var noteStyle = TextStyles.Plain(42, isOpen ? TextStyles.Pale : TextStyles.PaleOnNavy);
        Ui.Label(it, note, style: noteStyle).In(Width - 70, 110, wrap: true).At(0, -244);
        if (isWorn)
            Ui.CheckMark(it, 80).At(-60, -60, 1, 1);
        else if (!isOpen)
            Ui.Icon(it, Icon.Lock, 96).At(-64, -74, 1, 1);
    }
}
