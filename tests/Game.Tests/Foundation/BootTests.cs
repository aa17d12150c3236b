/*
 * Starts the game in a fresh test world with its scenes registered and follows it from its first
 * scene to the menu. A test first prepares the stored preferences or the remote configuration. It
 * then calls OpenMenu, which opens a scene and runs until "Main" is active. Some tests keep
 * running after that, so that work done later also meets the prepared data.
 */
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Scenes;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.Foundation;

/// <summary>The menu opens even if settings or stored progress are missing or damaged.</summary>
public sealed class BootTests : IDisposable
{
    readonly TestWorld test = new();

    public BootTests() => AllScenes.Register(test.World);

    public void Dispose() => test.Dispose();

    string Scene => test.World.Scenes.Active.Name;

    void OpenMenu(string from = "Launch")
    {
        test.Open(from);
        test.RunUntil(() => Scene == "Main", atMost: 1, "The menu");
    }

    [Fact]
    public void The_menu_waits_for_the_stored_progress_the_settings_and_the_next_level()
    {
        // The handler has to be attached before the first scene opens. In "Boot" the progress is
        // loaded, but the remote settings aren't ready and no next level is stored. By "Main" both
        // are ready, and the 7 stored as LEVEL has arrived in NEW_LEVEL.
        test.World.Scenes.Loaded += scene =>
        {
            if (scene.Name == "Boot")
                Assert.Equal((true, false, -1), (StorageManager.storageLoaded, RemoteManager.remoteReady, Row));
            else if (scene.Name == "Main")
                Assert.Equal((true, true, 7), (StorageManager.storageLoaded, RemoteManager.remoteReady, Row));
        };
        test.World.Preferences.SetInt("LEVEL", 7);
        OpenMenu();
        Assert.True(EventManager.instance!.analyticsServiceReady);
        Assert.True(RemoteManager.instance!.BrushBooster(), "The shipped configuration turns features on.");
    }

    /// <summary>
    /// The default of -1 shows that the key hasn't been written yet.
    /// </summary>
    int Row => test.World.Preferences.GetInt("NEW_LEVEL", -1);

    [Fact]
    public void The_menu_opens_without_any_remote_configuration()
    {
        // Starting at "Boot" leaves out "Launch", the scene from which the test above gets
        // BrushBooster turned on.
        OpenMenu(from: "Boot");
        Assert.False(RemoteManager.instance!.BrushBooster());
    }

    [Theory]
    [InlineData("")]
    [InlineData("{")]
    [InlineData("[[[]]]")]
    [InlineData("\"Ümlaut\"")]
    [InlineData("{\"Stats\":[],\"timerDataList\":{}}")]
    [InlineData("-1")]
    [InlineData("NaN")]
    public void The_menu_opens_with_junk_in_every_remote_text(string junk)
    {
        var keys = test.World.Content.ReadFolder("remote").SelectMany(file => JObject.Parse(file.Text).Properties())
            .Select(value => value.Name);
        foreach (var key in keys.Append("storage_save_interval_seconds"))
            RemoteConfig.GetInstance().Set(key, junk);
        OpenMenu(from: "Boot");
        test.Run(65);
    }

    [Fact]
    public void The_menu_and_a_level_open_with_a_null_in_every_list_of_the_remote_texts()
    {
        foreach (var setting in test.World.Content.ReadFolder("remote").SelectMany(file => JObject.Parse(file.Text).Properties()))
        {
            // "$..*" yields only what lies below the root, so the root is prepended. ToList
            // finishes the search before the tree changes, and empty lists have no entry 0 to
            // replace. For example, {"a":[1,2]} becomes {"a":[null,2]}.
            foreach (var list in setting.Value.SelectTokens("$..*").Prepend(setting.Value).OfType<JArray>().Where(list => list.HasValues).ToList())
                list[0] = JValue.CreateNull();
            RemoteConfig.GetInstance().Set(setting.Name, setting.Value.ToString());
        }
        test.World.Preferences.SetInt("LEVEL", 60);
        Lessons.SkipAll();
        OpenMenu(from: "Boot");
        test.Run(5);
        test.Tap("Play");
        test.RunUntil(() => Scene == "Game", atMost: 5, "The level");
        test.Run(5);
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"Stats\":{\"Level\":25")]
    [InlineData("{\"Stats\":null,\"Heart\":7}")]
    [InlineData("{\"Stats\":{\"Level\":\"high\"}}")]
    [InlineData("[]")]
    [InlineData("{\"Stats\":{\"Level\":25},\"BattlePass\":{\"BattleStartDate\":\"2026-03-01\",\"BattlePass_UnlockedItems\":\"{\\\"freeItems\\\":[1,2]}\"}}")]
    public void The_menu_opens_with_a_damaged_copy_of_the_progress_and_the_copy_is_replaced(string copy)
    {
        // Starting from version 3 lets the last check recognise a new save by its higher number.
        test.World.Preferences.SetInt("STORAGE_VERSION", 3);
        test.World.Preferences.SetString("HADRIX_STORAGE_LOCAL", copy);
        OpenMenu();
        Assert.True(StorageManager.storageLoaded);
        test.Run(31);
        Assert.True(test.World.Preferences.GetInt("STORAGE_VERSION") > 3, "A sound copy takes the place of the damaged one.");
    }
}
