using CoachHop.Engine;
using CoachHop.Game.Events;

namespace CoachHop.Game.Foundation;

public sealed partial class RemoteManager
{
    static readonly string[] LoadingSkins = ["default", "summer", "halloween", "winter"];

    List<SkinCalendar> battlePassCalendar = [];

    /// <summary>The look of the battle pass this month and last month, as an index in `PassLook.Ids`; -1 for a month without one.</summary>
    public int battlePassSkinNumber, battlePreviousSkinNumber;

    public int loadingSkinNumber;

    public void GetBattlePassSkinCalendar()
    {
        ReadCalendar("BattlePassSkinCalendar", ref battlePassCalendar);
        if (battlePassCalendar.Count > 0)
        {
            var month = Month();
            battlePassSkinNumber = SkinOf(month, battlePassCalendar, PassLook.Ids);
            battlePreviousSkinNumber = SkinOf(month == 1 ? 12 : month - 1, battlePassCalendar, PassLook.Ids);
        }
        World.Preferences.SetInt("BattlePassSkinNumber", battlePassSkinNumber);
    }

    /// <summary>
    /// The look of a battle pass that began at the given time, as an index in `PassLook.Ids`. If its month has no look of its own, the
    /// first look is used.
    /// </summary>
    internal int BattlePassSkinOf(DateTime begin) => Math.Max(0, SkinOf(begin.Month, battlePassCalendar, PassLook.Ids));

    /// <summary>
    /// The seasonal look of the menu and the loading screen, as an index in <see cref="LoadingSkins"/>; -1 for a month without one. It is
    /// static because the loading screen needs it before this component exists.
    /// </summary>
    internal static int LoadingSkin
    {
        get => World.Current.Preferences.GetInt("LoadingSkinNumber");
        private set => World.Current.Preferences.SetInt("LoadingSkinNumber", value);
    }

    public void GetLoadingSkinCalendar() => loadingSkinNumber = ChooseLoadingSkin();

    internal static int ChooseLoadingSkin()
    {
        List<SkinCalendar> calendar = [];
        ReadCalendar("LoadingSkinCalendar", ref calendar);
        var skin = calendar.Count > 0 ? SkinOf(Month(), calendar, LoadingSkins) : 0;
        LoadingSkin = skin;
        return skin;
    }

    static void ReadCalendar(string key, ref List<SkinCalendar> calendar)
    {
        var wrapper = new SkinCalendarWrapper { skinCalendar = calendar };
        Overwrite(key, wrapper);
        calendar = wrapper.skinCalendar;
    }

    /// <summary>The number of the current month. For the seasonal looks, a month begins on its first day at 8:00 UTC.</summary>
    static int Month() => World.Current.Clock.UtcNow.AddHours(-8).Month;

    static int SkinOf(int month, List<SkinCalendar> calendar, string[] skins) =>
        Array.IndexOf(skins, calendar.Find(entry => entry.month == month)?.id);

    /// <summary>Says which look the battle pass or the menu has in a certain month.</summary>
    public sealed class SkinCalendar
    {
        public int month;
        public string id = "";
    }

    public sealed class SkinCalendarWrapper
    {
        public List<SkinCalendar> skinCalendar = [];
    }
}
