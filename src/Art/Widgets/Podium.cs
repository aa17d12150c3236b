using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>A player on a step of the podium.</summary>
/// <param name="Name">The name as the player typed it. Angle brackets in it aren't read as tags.</param>
/// <param name="HasPoints">Whether the player has scored yet. Without points there is no medal, and no crown on the first step.</param>
public sealed record PodiumPlayer(string Name, string Score, Look Look, Tone Clothes, bool IsYou = false, bool HasPoints = true);

/// <summary>
/// Shows the best three players of a contest on the steps of a vehicle. The origin is on the ground below the middle step.
/// </summary>
public sealed class Podium : Component
{
    const double RollSeconds = 0.5;

    /// <summary>Seconds between one player popping up and the next.</summary>
    const double NextDelay = 0.06;

    static readonly Icon[] chests = [Icon.Chest, Icon.SilverChest, Icon.WoodenChest];

    readonly SceneObject?[] people = new SceneObject?[PodiumBus.Steps.Count], names = new SceneObject?[PodiumBus.Steps.Count];
    readonly List<SceneObject> wheels = [];
    IReadOnlyList<PodiumPlayer> shown = [];
    SceneObject bus = null!;
    Tone tone = null!;
    Icon scoreIcon;
    bool hasChests;

    /// <param name="tone">The colour of the contest.</param>
    /// <param name="isChequered">Whether the vehicle is chequered, as for a race.</param>
    /// <param name="chest">
    /// Called when a chest is tapped, with that chest and the place for which it is the prize: 1, 2 or 3. Null for a podium without chests.
    /// </param>
    public static Podium Build(SceneObject parent, Tone tone, bool isChequered = false, Icon scoreIcon = Icon.Trophy,
        Action<SceneObject, int>? chest = null)
    {
        var it = Ui.Element(parent, "Podium", 0, 0);
        var bus = Ui.UnscaledPicture(it, PodiumBus.Body(tone, isChequered));
        return it.Add<Podium>(podium =>
        {
            podium.bus = bus;
            podium.tone = tone;
            podium.scoreIcon = scoreIcon;
            podium.hasChests = chest != null;
            podium.AddWheel(PodiumBus.RearWheelX);
            podium.AddWheel(PodiumBus.FrontWheelX);
            if (chest != null)
                podium.AddChests(chest);
        });
    }

    /// <summary>Changes who is on the podium. Players who keep their place and their look don't pop up again.</summary>
    public void Show(IEnumerable<PodiumPlayer> best)
    {
        var before = shown;
        var now = best.Take(PodiumBus.Steps.Count).ToList();
        shown = now;
        for (var place = 0; place < PodiumBus.Steps.Count; place++)
        {
            var old = before.ElementAtOrDefault(place);
            var who = now.ElementAtOrDefault(place);
            if (old == who)
                continue;
            names[place]?.Destroy();
            names[place] = who == null ? null : AddName(who, place);
            var keepsLook = old != null && who != null && old with { Name = who.Name, Score = who.Score } == who;
            if (keepsLook)
                continue;
            people[place]?.Destroy();
            people[place] = who == null ? null : AddPlayer(who, place);
        }
    }

    /// <summary>Makes the vehicle roll in from the left and its players pop up.</summary>
    public void Arrive()
    {
        bus.LocalPosition = new(-1500, 0, 0);
        new Sequence(bus).Append(bus.MoveLocalXTo(22, RollSeconds * 0.75).Ease(Ease.OutCubic))
            .Append(bus.MoveLocalXTo(0, RollSeconds * 0.25).Ease(Ease.InOutSine)).RealTime();
        foreach (var wheel in wheels)
        {
            wheel.LocalAngles = new(0, 0, 720);
            wheel.TurnTo(default, RollSeconds).Ease(Ease.OutCubic).RealTime();
        }
        foreach (var (place, who) in people.Index())
            if (who != null)
            {
                World.Tweens.Kill(who);
                who.PopUp(RollSeconds * 0.8 + place * NextDelay, 0.35);
            }
    }

    void AddWheel(float x)
    {
        var wheel = Ui.UnscaledPicture(bus, Coaches.Wheel).At(x, PodiumBus.HubHeight);
        wheel.LocalScale = new(PodiumBus.WheelScale);
        wheels.Add(wheel);
    }

    void AddChests(Action<SceneObject, int> tapped)
    {
        foreach (var (place, (x, _, height)) in PodiumBus.Steps.Index())
        {
            var size = place == 0 ? 132 : 112;
            var it = Ui.Icon(bus, chests[place], size).At(x + 62, height + size * 0.4f).Owner;
            it.Add<Button>(button => button.Tapped = () => tapped(it, place + 1));
        }
    }

    SceneObject AddPlayer(PodiumPlayer who, int place)
    {
        var (x, _, height) = PodiumBus.Steps[place];
        var it = Ui.Element(bus, $"Place {place + 1}", 0, 0).At(x - (hasChests ? 42 : 0), height - 4);
        var figure = Ui.UnscaledPicture(it, People.Of(who.Look, who.Clothes, 2, Pose.Cheer, mood: Mood.Joy));
        figure.LocalScale = new(place == 0 ? 1.72f : 1.5f);
        if (who.HasPoints)
            Ui.UnscaledPicture(figure, PodiumBus.Medal(place));
        if (place == 0 && who.HasPoints)
            Ui.UnscaledPicture(figure, People.WornHat(Hat.Crown, Tone.Red, 2)).At(0, -People.Neck(2, Pose.Cheer).Y);
        if (who.IsYou)
        {
            // On the first step the word "You" is beside the crown, since there may be no room above it.
            var word = Ui.Element(it, "You", 120, 62).At(place == 0 ? -112 : 0, 226);
            word.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Badge(w, h, Tone.Green));
            Ui.Label(word, "You", style: TextStyles.On(Tone.Green, 40)).At(0, 2);
        }
        it.PopUp(0, 0.2);
        // Each player hops at a different time.
        new Sequence(figure).Wait(1.4 + place * 0.9).Append(figure.MoveLocalYTo(34, 0.18).Ease(Ease.OutQuad))
            .Append(figure.MoveLocalYTo(0, 0.18).Ease(Ease.InQuad)).Wait(3.1 - place * 0.3).Loop().RealTime();
        return it;
    }

    SceneObject AddName(PodiumPlayer who, int place)
    {
        var (x, half, height) = PodiumBus.Steps[place];
        var size = place == 0 ? 48 : 42;
        var style = TextStyles.On(tone, size);
        var it = Ui.Element(bus, $"Name {place + 1}", 0, 0).At(x, height);
        Ui.Label(it, who.Name, style: style with { IsRichText = false }).In(half * 2 - 16, size * 1.3f, least: 0.66f).At(0, -size * 1.27f);
        var score = Ui.Row(it, 10).At(0, -size * 2.5f);
        Ui.Icon(score, scoreIcon, 56);
        var points = Ui.Label(score, who.Score, style: style);
        var room = half * 2 - 82;
        if (points.Owner.Box!.Size.X > room)
            points.In(room, size * 1.3f);
        return it;
    }
}
