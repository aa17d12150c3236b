using System.Globalization;
using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>The page on which the player founds a team or changes it. For a new team, only the name has to be filled in.</summary>
static class TeamPlanPage
{
    const int ShortestName = 3, LongestName = 20, MostWords = 100, HighestLevel = 1000, LevelStep = 10;

    /// <param name="team">The team to change; null for a new one.</param>
    public static void Open(Team? team = null)
    {
        var (tone, sign) = Crests.Read(team?.Badge ?? World.Current.Random.Next(Crests.Count));
        var (type, level) = (team?.Type ?? TeamType.Open, Math.Max(1, team?.RequiredLevel ?? 1));
        var page = Ui.Page("New team", Tone.Orange, Tone.Blue);
        page.Title!.Style = page.Title.Style with { Rich = false };
        page.Body.Get<Layout>()!.Spacing = new(26);
        Ui.Rays(page.Art, 330, Tone.Yellow.Main);
        var crest = Ui.Picture(page.Art, Crests.Of(0, 320)).At(0, 10);

        AddChoice(page.Body, Crests.Tones.Count, Crests.Signs.Count, 74, new(64, 64), () => tone, choice => ShowCrest(choice, sign),
            (cell, i) => cell.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Badge(w, h, Crests.Tones[i])));
        AddChoice(page.Body, Crests.Signs.Count, Crests.Signs.Count / 2, 138, new(126, 110), () => sign, choice => ShowCrest(tone, choice),
            (cell, i) =>
            {
                cell.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Card(w, h));
                Ui.Icon(cell, Crests.Signs[i], 84).At(0, 0);
            });

        var name = Ui.Input(page.Body, "Name", team?.Name ?? "", _ => { }, LongestName, 820);
        var words = Ui.Input(page.Body, "A few words on the team", team?.Description ?? "", _ => { }, MostWords, 820);
        var tabs = Ui.Tabs(page.Body, choice => type = (TeamType)choice, 820, "Open", "Ask first");
        tabs.Chosen = (int)type;

        AddLevel(page.Body, () => level, chosen => level = chosen);

        Button done = null!;
        done = Ui.Button(page.Body, team == null ? "Create" : "Save", Tone.Green, () => TeamTab.Do(Take), 600, 150);
        name.Changed = _ => Look();
        name.SelectAll();
        Look();
        ShowCrest(tone, sign);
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

        void Look()
        {
            var text = name.Text.Trim();
            page.Title.Text = text == "" ? "New team" : text;
            done.Interactable = new StringInfo(text).LengthInTextElements >= ShortestName;
        }

        void ShowCrest(int newTone, int newSign)
        {
            (tone, sign) = (newTone, newSign);
            crest.Picture = Crests.Of(Crests.Number(tone, sign), 320);
        }

        async Task<Answer<Team>> Take()
        {
            done.Interactable = false;
            var plan = new TeamPlan(name.Text.Trim(), Crests.Number(tone, sign), words.Text.Trim(), type, level > 1 ? level : 0);
            var answer = await (team == null ? Teams.Create(plan) : Teams.Update(plan));
            if (answer.IsYes)
                page.Close();
            done.Interactable = true;
            return answer;
        }
    }

    /// <summary>Adds rows of colours or icons to choose from. A green tick marks the chosen one.</summary>
    static void AddChoice(
        SceneObject parent, int count, int perRow, float step, Vector2 size, Func<int> chosen, Action<int> choose, Action<SceneObject, int> fill)
    {
        var (rows, height) = ((count + perRow - 1) / perRow, size.Y + 10);
        var all = Ui.Element(parent, "Choice", step * Math.Min(count, perRow), rows * height);
        for (var i = 0; i < count; i++)
        {
            var (index, it) = (i, Ui.Element(all, $"Choice {i}", size.X, size.Y));
            it.At((i % perRow + 0.5f) * step, -(i / perRow + 0.5f) * height, 0, 1);
            fill(it, i);
            Ui.Element(it, "Chosen", 50, 50).At(0, -4, 1, 1).While(() => chosen() == index)
                .Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Badge(w, h, Tone.Green));
            Ui.Icon(it, Icon.Check, 34).At(0, -3, 1, 1).While(() => chosen() == index);
            it.Add<Button>(button => button.Tapped = () => choose(index));
        }
    }

    static void AddLevel(SceneObject parent, Func<int> level, Action<int> choose)
    {
        var it = Ui.Element(parent, "Level", 820, 104);
        Ui.Label(it, "From level", 48).At(130, 0, 0);
        Ui.Button(it, Icon.Minus, Tone.Blue, () => choose(Math.Max(1, level() - LevelStep)), 100).At(470, 0, 0);
        Ui.Label(it, " ", 54, Letters.Plain(54, Letters.Strong)).At(610, 0, 0).Follow(() => $"{level()}");
        Ui.Button(it, Icon.Plus, Tone.Blue, () =>
            choose(Math.Min(HighestLevel, level() < LevelStep ? LevelStep : level() + LevelStep)), 100).At(750, 0, 0);
    }
}
