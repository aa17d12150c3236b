using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Flow;

/// <summary>
/// The loading screen, which is shown from the program's start until the first menu is ready. Players who haven't won a level yet usually
/// go straight from the loading screen into a level.
/// </summary>
public sealed class LoadingControl : Component
{
    /// <summary>The longest loading time that the settings can ask for, in seconds.</summary>
    const double MaxSeconds = 10;

    const double FadeSeconds = 0.35;

    /// <summary>The least number of seconds in which the last part of the loading bar fills up.</summary>
    const double MinSeconds = 0.2;

    /// <summary>How full the loading bar can get before the menu is ready, from 0 to 1.</summary>
    const double MaxEarlyProgress = 0.6;

    double since;
    bool hasBegun;

    public static LoadingControl? instance => World.Current.Instance<LoadingControl>();

    public Bar Bar { get; set; } = null!;
    public SceneObject Title { get; set; } = null!;
    public SceneObject Coach { get; set; } = null!;

    /// <summary>Whether no menu has begun yet since the program's start.</summary>
    public static bool IsFirstLoad
    {
        get => World.Current.Preferences.GetInt("FirstLoad") == 0;
        set => World.Current.Preferences.SetInt("FirstLoad", value ? 0 : 1);
    }

    /// <summary>
    /// Builds the loading screen for a new scene. It continues where the loading screen of the previous scene was, so that nobody notices
    /// the change.
    /// </summary>
    public static LoadingControl Build()
    {
        var before = instance;
        var since = before?.since ?? World.Current.Clock.RealTime;
        before?.Owner.Destroy();
        var canvas = Ui.Canvas("Loading", Layer.Loading);
        canvas.Add<Group>();
        var cover = Ui.Element(canvas, "Cover", 0, 0);
        cover.Box!.Fill(-3000);
        cover.Add<TouchBlocker>();
        cover.Add<LoadingVeil>();
        LoadingLook.Build(canvas);
        var coach = Ui.Element(canvas, "Coach", 0, 0).At(0, 0).Add<LoadingCoach>().Owner;
        Ui.Element(canvas, "Air", 0, 0).At(0, 0).Add<SeasonWeather>();
        var title = Ui.Picture(canvas, Wordmark.Picture).At(0, 574).Owner;
        var bar = Ui.Bar(canvas, 700, 0, Tone.Yellow, 60).At(0, -560);
        Ui.Label(canvas, "All aboard!", style: TextStyles.On(Tone.Navy, 56)).At(0, -660);
        var it = canvas.Add<LoadingControl>(loading =>
        {
            loading.Bar = bar;
            loading.Title = title;
            loading.Coach = coach;
            loading.since = since;
        });
        it.Advance();
        return it;
    }

    /// <summary>
    /// Fills the bar before the first menu of a run. Any later menu begins immediately. The time since the program's start counts as
    /// loading time.
    /// </summary>
    public void Begin(Action menuIsThere)
    {
        if (!IsFirstLoad)
        {
            menuIsThere();
            return;
        }
        IsFirstLoad = false;
        var time = RemoteConfig.GetInstance().GetRecord<LoadingScreenWaitTime>("LoadingScreenWaitTime");
        var seconds = Math.Clamp(time.min + World.Random.NextDouble() * (time.max - time.min), 0, MaxSeconds);
        hasBegun = true;
        var secondsLeft = Math.Max(MinSeconds, since + seconds - World.Clock.RealTime);
        Tween.Value(Bar.Value, 1, secondsLeft, value => Bar.Value = value, this)
            .Ease(Ease.InOutSine).OnEnd(() => StartRoutine(Leave(menuIsThere)));
    }

    protected override void OnCreate() => Owner.IsActive = IsFirstLoad;

    protected override void OnFrame()
    {
        if (!hasBegun)
            Advance();
    }

    /// <summary>Moves the loading bar more and more slowly, because nobody knows yet how long the launch takes.</summary>
    void Advance() => Bar.Value = (float)(MaxEarlyProgress * (1 - Math.Exp(since - World.Clock.RealTime)));

    /// <summary>Keeps the loading screen until everything behind it can be drawn without a pause.</summary>
    IEnumerator<Wait> Leave(Action menuIsThere)
    {
        if (!World.Screen.TryPrepare())
            yield return Wait.Until(World.Screen.TryPrepare);
        End(menuIsThere);
    }

    void End(Action menuIsThere)
    {
        if (!StoredPreferencesManager.HasWonLevel && !RemoteValues.IsAgeGateActive)
        {
            MainControl.instance!.OpenLevel();
            return;
        }
        EventManager.instance?.MainMenuLoaded();
        // The game's name and the coach move to where the menu shows its own, so that they seem to be the same ones.
        var (y, scale) = MenuPage.instance!.TitleLayout;
        Title.MoveLocalYTo(y, FadeSeconds);
        Title.ScaleTo(scale, FadeSeconds);
        Coach.MoveLocalYTo(MenuStreet.CoachY, FadeSeconds);
        Coach.ScaleTo(MenuStreet.CoachScale, FadeSeconds);
        Get<Group>()!.FadeTo(0, FadeSeconds).OnEnd(() => Owner.IsActive = false);
        menuIsThere();
    }

    /// <summary>
    /// The shortest and the longest loading time, in seconds. Each run takes a random time between them. Remote settings can change both.
    /// </summary>
    sealed class LoadingScreenWaitTime
    {
        public float min = 0.5f, max = 1;
    }
}
