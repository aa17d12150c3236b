using System.Globalization;
using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>The page on which the player founds a team or changes it. For a new team, only the name has to be filled in.</summary>
static class TeamSettingsPage
{
    const int MinNameLength = 3, MaxNameLength = 20, MaxDescriptionLength = 100, MaxLevel = 1000, LevelStep = 10;

    /// <param name="team">The team to change; null for a new one.</param>
    public static void Open(Team? team = null)
    {
        var (tone, emblem) = Crests.Split(team?.Badge ?? World.Current.Random.Next(Crests.Count));
        var type = team?.Type ?? TeamType.Open;
        var level = Math.Max(1, team?.RequiredLevel ?? 1);
        var page = Ui.Page("New team", Tone.Orange, Tone.Blue);
        page.Title!.Style = page.Title.Style with { IsRichText = false };
        page.Body.Get<Layout>()!.Spacing = new(26);
        Ui.Rays(page.PictureArea, 330, Tone.Yellow.Main);
        var crest = Ui.Picture(page.PictureArea, Crests.Of(0, 320)).At(0, 10);

        AddChoice(page.Body, Crests.Tones.Count, Crests.Emblems.Count, 74, new(64, 64), () => tone, choice => ShowCrest(choice, emblem),
            (cell, i) => cell.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Badge(w, h, Crests.Tones[i])));
        AddChoice(page.Body, Crests.Emblems.Count, Crests.Emblems.Count / 2, 138, new(126, 110), () => emblem,
            choice => ShowCrest(tone, choice), (cell, i) =>
            {
                cell.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Card(w, h));
                Ui.Icon(cell, Crests.Emblems[i], 84).At(0, 0);
            });

        var name = Ui.Input(page.Body, "Name", team?.Name ?? "", _ => { }, MaxNameLength, 820);
        var words = Ui.Input(page.Body, "A few words on the team", team?.Description ?? "", _ => { }, MaxDescriptionLength, 820);
        var tabs = Ui.Tabs(page.Body, choice => type = (TeamType)choice, 820, "Open", "Ask first");
        tabs.Chosen = (int)type;

        AddLevelPicker(page.Body, () => level, chosen => level = chosen);

        Button done = null!;
        done = Ui.Button(page.Body, team == null ? "Create" : "Save", Tone.Green, () => TeamTab.RunRequest(Submit), 600, 150);
        name.Changed = _ => Refresh();
        name.SelectAll();
        Refresh();
        ShowCrest(tone, emblem);
        page.Appeared += name.Focus;
        // If the player's team changes, this page has become useless. A player who is in a team can't found another one, and a player who
        // is no longer in a team can't change it. The player may have got into a team because a request to join was accepted, or because an
        // earlier attempt to found one succeeded although its answer was lost.
        page.Listen<TeamChanged>(() =>
        {
            if (Teams.Mine?.Id != team?.Id)
                page.Close();
        });
        page.Open();

        void Refresh()
        {
            var text = name.Text.Trim();
            page.Title.Text = text != "" ? text : team?.Name ?? "New team";
            done.IsInteractable = new StringInfo(text).LengthInTextElements >= MinNameLength;
        }

        void ShowCrest(int newTone, int newEmblem)
        {
            (tone, emblem) = (newTone, newEmblem);
            crest.Picture = Crests.Of(Crests.IdOf(tone, emblem), 320);
        }

        async Task<Answer<Team>> Submit()
        {
            done.IsInteractable = false;
            var settings = new TeamSettings(name.Text.Trim(), Crests.IdOf(tone, emblem), words.Text.Trim(), type, level > 1 ? level : 0);
            var answer = await (team == null ? Teams.Create(settings) : Teams.Update(settings));
            if (answer.IsSuccess)
                page.Close();
            done.IsInteractable = true;
            return answer;
        }
    }

    /// <summary>Adds rows of colours or icons to choose from. A green tick marks the chosen one.</summary>
    static void AddChoice(
        SceneObject parent, int count, int perRow, float step, Vector2 size, Func<int> chosen, Action<int> choose, Action<SceneObject, int> fill)
    {
        var rows = (count + perRow - 1) / perRow;
        var height = size.Y + 10;
        var all = Ui.Element(parent, "Choice", step * Math.Min(count, perRow), rows * height);
        for (var i = 0; i < count; i++)
        {
            var index = i;
            var it = Ui.Element(all, $"Choice {i}", size.X, size.Y);
            it.At((i % perRow + 0.5f) * step, -(i / perRow + 0.5f) * height, 0, 1);
            fill(it, i);
            Ui.Element(it, "Chosen", 50, 50).At(0, -4, 1, 1).ShowWhile(() => chosen() == index)
                .Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Badge(w, h, Tone.Green));
            Ui.Icon(it, Icon.Check, 34).At(0, -3, 1, 1).ShowWhile(() => chosen() == index);
            it.Add<Button>(button => button.Tapped = () => choose(index));
        }
    }

    static void AddLevelPicker(SceneObject parent, Func<int> level, Action<int> choose)
    {
        var it = Ui.Element(parent, "Level", 820, 104);
        Ui.Label(it, "From level", 48).At(130, 0, 0);
        Ui.Button(it, Icon.Minus, Tone.Blue, Lower, 100).At(470, 0, 0);
        Ui.Label(it, " ", 54, TextStyles.Plain(54, TextStyles.Strong)).At(610, 0, 0).BindText(() => $"{level()}");
        Ui.Button(it, Icon.Plus, Tone.Blue, Raise, 100).At(750, 0, 0);

        void Lower() => choose(Math.Max(1, level() - LevelStep));

        void Raise()
        {
            // The lowest level is 1, but all others are multiples of the step.
            var next = level() < LevelStep ? LevelStep : level() + LevelStep;
            choose(Math.Min(MaxLevel, next));
        }
    }
}
