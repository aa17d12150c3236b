using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Scenes;
using SkiaSharp;

namespace CoachHop.Levels;

/// <summary>Draws pictures of levels as players see them at the start.</summary>
static class Drawing
{
    const int Columns = 5, Rows = 2, Width = 360, Height = 640;

    /// <summary>Writes pages of ten levels each into a folder, as PNG files.</summary>
    public static void Write(IEnumerable<Level> levels, string folder)
    {
        Directory.CreateDirectory(folder);
        using var play = new TestWorld();
        AllScenes.Register(play.World);
        play.World.View.Resize(Width, Height);
        play.Open("Boot");
        play.RunUntil(() => play.World.Scenes.Active.Name == "Main");
        // Pretend that the first level is won. Otherwise the hand that explains the first level would be in every picture.
        play.World.Preferences.SetInt("LEVEL", 2);
        foreach (var (index, page) in levels.Chunk(Columns * Rows).Index())
        {
            using var surface = SKSurface.Create(new SKImageInfo(Columns * Width, Rows * Height));
            foreach (var (place, level) in page.Index())
            {
                LevelManager.instance!.Add(level.Design);
                StagedLevelControl.instance!.SetGameData([level.Design.ID], 600);
                play.Open("Game");
                play.Run(0.3);
                using var picture = SKImage.FromEncodedData(play.TakePicture());
                surface.Canvas.DrawImage(picture, place % Columns * Width, place / Columns * Height, SKSamplingOptions.Default);
                using var name = new TextLayout($"{level.Design.ID}", new(40, SKColors.White) { Outline = SKColors.Black });
                surface.Canvas.Save();
                surface.Canvas.Translate(place % Columns * Width + 12, place / Columns * Height + 12);
                name.Draw(surface.Canvas);
                surface.Canvas.Restore();
            }
            var file = Path.Combine(folder, $"levels-{index + 1}.png");
            using var data = surface.Snapshot().Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(file, data.ToArray());
            Console.WriteLine(file);
        }
    }
}
