using System.Globalization;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>The title and the icon of a kind of mission.</summary>
public sealed class MissionText
{
    /// <summary>
    /// A text in which {0} stands for the number that the player must reach, and {1} for an "s" if that number is above 1.
    /// </summary>
    public string title = "";

    public string desc = "";
    public Icon icon = Icon.Star;

    public static string TitleOf(MissionID id, int count) =>
        string.Format(CultureInfo.InvariantCulture, Of(id).title, count, count >= 2 ? "s" : "");

    /// <summary>Shows the picture of a mission: a passenger if it counts passengers, otherwise an icon.</summary>
    public static void Show(SceneObject parent, MissionID id, float size)
    {
        if (id is >= MissionID.VoriDoreenger and <= MissionID.OrangePassenger)
        {
            var color = (SeatColorEnum)(id - MissionID.BluePassenger);
            var tone = id == MissionID.VoriDoreenger ? Tone.Teal : Tone.Of(color);
            Ui.Picture(parent, WidgetPictures.Portrait(Look.Of((int)id), tone, size, tone)).At(0, 0);
            if (id != MissionID.VoriDoreenger && StoredPreferencesManager.HasSymbols)
                Ui.Picture(parent, WidgetPictures.ColorSymbol(color, size / 2)).At(size * 0.36f, size * -0.32f);
        }
        else
            Ui.Icon(parent, Of(id).icon, size).At(0, 0);
    }

    static MissionText Of(MissionID id)
    {
        var all = Assets.MissionTexts;
        var questTexts = DynamicQuest.CountsAllColors ? all.rudaReduData : all.reduveDivarData;
        return questTexts.GetValueOrDefault(id) ?? all.missionData.GetValueOrDefault(id) ?? new() { title = $"{id}: {{0}}" };
    }
}

/// <summary>The texts of all missions. Missions about the dynamic quest have other texts in each version of the quest.</summary>
public sealed class MissionTextData
{
    /// <summary>
    /// `reduveDivarData`: Texts for the dynamic quest in which only blue passengers bring tickets. `rudaReduData`: Texts for the one in
    /// which all passengers do. Both take precedence over `missionData`.
    /// </summary>
    public OrderedDictionary<MissionID, MissionText> missionData = [], reduveDivarData = [], rudaReduData = [];
}
