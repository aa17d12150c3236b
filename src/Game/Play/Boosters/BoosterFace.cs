using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using SkiaSharp;

namespace CoachHop.Game.Play;

/// <summary>
/// A booster's button. A badge on it shows how many boosters the player has, that the next one is free, or that the player can get more.
/// </summary>
public sealed class BoosterFace : Component
{
    const float BadgeSize = 66;

    BoosterInfo info = null!;
    ButtonLook look = null!;
    Button button = null!;
    Image icon = null!, ice = null!;
    SceneObject lockedCover = null!, badge = null!, plusIcon = null!, cancel = null!, freeTag = null!, film = null!;
    Label level = null!, count = null!;
    Plate badgePlate = null!;
    BoosterState state;
    int owned;

    /// <summary>Boosters that the player has already got, but that are still flying to the button.</summary>
    public int Incoming { get; set; }

    /// <summary>Whether the booster waits for the player to choose a seat. Another tap on the button cancels that.</summary>
    public bool IsArmed
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            ShowBadge();
        }
    }

    /// <summary>Whether the player has just got boosters of this kind with a purchase for money.</summary>
    public bool IsNew { get; set; }

    /// <summary>Whether a player without any of this booster left can get one by watching an ad.</summary>
    public bool HasFilm { get; set; }

    bool IsPulsing
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            World.Tweens.Kill(Owner);
            Owner.LocalScale = new(1);
            Owner.LocalAngles = default;
            if (value)
                Owner.ScaleTo(1.08f, 0.45).Ease(Ease.InOutSine).Loop(-1, andBack: true).RealTime();
        }
    }

    /// <summary>Part of the button that is covered with ice, from 0 to 1. It shows how much of a freeze is left.</summary>
    public float IceCover { set => ice.FillAmount = value; }

    public static BoosterFace Build(SceneObject parent, BoosterInfo info, float size, Action tapped)
    {
        var button = Ui.Button(parent, info.Icon, info.Tone, tapped, size);
        button.Owner.Name = info.Name;
        return button.Owner.Add<BoosterFace>(it => it.Build(button, info, size));
    }

    public void Show(BoosterState now, int stock, int unlockLevel)
    {
        state = now;
        owned = stock;
        var isLocked = now == BoosterState.Locked;
        look.Tone = isLocked ? Tone.Navy : info.Tone;
        button.IsInteractable = now != BoosterState.Useless;
        lockedCover.IsActive = isLocked;
        icon.Owner.IsActive = !isLocked;
        icon.Alpha = now == BoosterState.Useless ? 0.55f : 1;
        level.Text = $"Lv. {unlockLevel}";
        ShowBadge();
    }

    /// <summary>Makes a booster fly to the button from elsewhere on the screen.</summary>
    /// <param name="canvas">A canvas in front of the button and of the place where the flight begins.</param>
    /// <param name="worth">Number of boosters that the flying one stands for.</param>
    public void FlyIn(SceneObject canvas, Vector3 from, double after, int worth)
    {
        var it = Ui.Token(canvas, info.Icon, info.Tone, 190).At(0, 0);
        it.Position = from;
        it.MoveXTo(Owner.Position.X, 0.65).Ease(Ease.InQuad).Delay(after).RealTime();
        it.ScaleTo(0.8f, 0.65).Delay(after).RealTime();
        it.MoveYTo(Owner.Position.Y, 0.65).Ease(Ease.InBack).Delay(after).RealTime().OnEnd(() =>
        {
            it.Destroy();
            Incoming -= worth;
            ShowBadge();
            SoundManager.instance?.RewardLands();
            if (!World.Tweens.IsChanging(badge))
                badge.PunchScale(0.35f, 0.35).RealTime();
        });
    }

    /// <summary>Shakes the button to show that the booster can't be used.</summary>
    public void Refuse()
    {
        if (!IsPulsing)
            Owner.ShakeTurn(7, 0.35, 6).RealTime();
    }

    void ShowBadge()
    {
        freeTag.IsActive = state == BoosterState.Free && !IsArmed;
        IsPulsing = freeTag.IsActive || IsArmed || IsNew;
        badge.IsActive = IsArmed || state is BoosterState.Owned or BoosterState.ForSale;
        var landed = state == BoosterState.Owned ? owned - Incoming : 0;
        count.Text = GameExtensions.FormatNumber(landed);
        cancel.IsActive = IsArmed;
        plusIcon.IsActive = !IsArmed && landed <= 0;
        count.Owner.IsActive = !IsArmed && landed > 0;
        film.IsActive = plusIcon.IsActive && HasFilm;
        // The badge grows to the left for a long number.
        var extra = count.Owner.IsActive && count.Text.Length > 2 ? 50 : 0;
        badge.Box!.Size = new(BadgeSize + extra, BadgeSize);
        badge.At(-12 - extra / 2, 14, 1, 0);
        count.In(BadgeSize + extra - (extra > 0 ? 22 : 12), 54);
        var tone = plusIcon.IsActive ? Tone.Green : Tone.Red;
        badgePlate.Make = (width, height) => WidgetPictures.Badge(width, height, tone);
    }

    void Build(Button button, BoosterInfo info, float size)
    {
        this.button = button;
        this.info = info;
        look = button.Get<ButtonLook>()!;
        var face = look.Face.Owner;
        icon = look.Icon!;

        lockedCover = Ui.Element(face, "Closed", size, size).At(0, 0);
        Ui.Icon(lockedCover, Icon.Lock, size * 0.46f).At(0, size * 0.1f);
        level = Ui.Label(lockedCover, "", style: TextStyles.On(Tone.Navy, 40)).In(size - 30, 48).At(0, -size * 0.27f);
        ice = Ui.Element(face, "Ice", size - 28, size - 42).At(0, -1)
            .Add<Image>(it =>
            {
                it.Tint = SKColors.White;
                it.Alpha = 0.62f;
                it.Radius = 38;
                it.FillFrom = FillFrom.Bottom;
                it.FillAmount = 0;
            });

        badge = Ui.Element(Owner, "Badge", BadgeSize, BadgeSize);
        badgePlate = badge.Add<Plate>(plate => plate.Make = (width, height) => WidgetPictures.Badge(width, height, Tone.Red));
        count = Ui.Label(badge, "", style: TextStyles.On(Tone.Red, 42)).At(0, 1);
        plusIcon = Ui.Icon(badge, Icon.Plus, 46).At(0, 2).Owner;
        cancel = Ui.Icon(badge, Icon.Close, 42).At(0, 2).Owner;
        film = FilmOffer.AddIcon(badge, BadgeSize).At(0, 0);
        freeTag = Ui.Element(Owner, "Free", size * 0.72f, 58).At(0, 6, 0.5f, 0);
        freeTag.Add<Plate>(plate => plate.Make = (width, height) => WidgetPictures.Badge(width, height, Tone.Green));
        Ui.Label(freeTag, "FREE", style: TextStyles.On(Tone.Green, 38)).In(size * 0.6f, 50).At(0, 1);
    }
}
