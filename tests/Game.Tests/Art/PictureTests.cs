/*
 * Draws the game's pictures into bitmaps in memory and examines the pixels, since a picture that
 * is empty, cut off or in the wrong colour raises no error. The helpers move the origin so that
 * the wanted part of a picture lands on the bitmap, and return its pixels or the bitmap for
 * comparison. Distance tells how far two colours are apart, and the tests allow for soft edges
 * with limits of their own. Pictures collects the drawings whose bounds are checked. The test of
 * the river banks compares positions and draws nothing.
 */
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Gallery;
using CoachHop.Pipes;
using SkiaSharp;

namespace CoachHop.Game.Tests;

public class PictureTests
{
    [Fact]
    public void Every_gallery_page_can_be_drawn()
    {
        foreach (var (name, draw) in Drawings.Pages)
        {
            using var surface = SKSurface.Create(new SKImageInfo(1080, 1920));
            draw(surface.Canvas);
            using var pixels = surface.PeekPixels();
            // Each uint is one whole pixel, so this counts different colours. An empty page would
            // have a single one, while shading and soft edges easily give thousands.
            Assert.True(pixels.GetPixelSpan<uint>().ToArray().Distinct().Count() > 1000, $"{name} is nearly empty");
        }
    }

    /// <summary>A grey seat can't be moved, but it still takes passengers of only one colour.</summary>
    [Fact]
    public void A_grey_seat_of_any_shape_shows_its_colour()
    {
        // If a bolted seat ignored its tone, the red and the blue one would come out the same,
        // pixel for pixel. One different pixel is enough to pass.
        foreach (var shape in Enum.GetValues<SeatShape>())
            for (var facing = 0; facing < 4; facing++)
                Assert.NotEqual(Paint(Seats.Body(shape, facing, Tone.Red, SeatKind.Bolted)),
                    Paint(Seats.Body(shape, facing, Tone.Blue, SeatKind.Bolted)));
    }

    /// <summary>
    /// Drawings and clothes are found by the name of the vehicle's kind. A name that isn't found gives an ordinary bus.
    /// </summary>
    [Fact]
    public void Each_vehicle_has_its_own_clothes_and_its_own_side_view()
    {
        var vehicles = Vehicle.ReadAll(new Content().ReadText("vehicles"));
        // Two vehicles with the same outfit mean that the name of at least one kind wasn't found,
        // or that an outfit was given out twice.
        Assert.Distinct(vehicles.Select(Bodies.OutfitOf));
        // The plain coach gets the vehicle's own tone and title, so neither colour nor lettering
        // can account for a difference. It must come from the drawing itself.
        Assert.All(vehicles, vehicle =>
            Assert.NotEqual(Paint(Coaches.Plain(Bodies.ToneOf(vehicle), vehicle.Title).Body), Paint(Coaches.Of(vehicle).Body)));
    }

    /// <summary>
    /// Puts the picture's origin in the middle, so whatever lies more than 300 units from it is cut
    /// off and takes no part in a comparison. The pixels are copied into an array because the
    /// surface's memory is gone after the return.
    /// </summary>
    static uint[] Paint(Picture picture)
    {
        using var surface = SKSurface.Create(new SKImageInfo(600, 600));
        surface.Canvas.Translate(300, 300);
        picture.Draw(surface.Canvas);
        using var pixels = surface.PeekPixels();
        return pixels.GetPixelSpan<uint>().ToArray();
    }

    [Fact]
    public void The_clothes_of_each_vehicle_can_be_recognised_even_below_long_hair()
    {
        const int few = 100;
        // Long hair hides the most of the clothes, so one such look is enough for the check.
        var look = Look.All.First(look => look.Hair == Hair.Long);
        // The value left out has to be Patch, the outfit with which the others are compared.
        // Compared with itself, it would have no pixels of its own. Three of the four sides are
        // checked.
        foreach (var outfit in Enum.GetValues<Outfit>().Skip(1))
            for (var facing = 0; facing < 3; facing++)
            {
                using var plain = Draw(Outfit.Patch);
                using var own = Draw(outfit);
                // Counts pixels whose red, green and blue differ by more than 60 in total. A
                // difference of 20 in each gives exactly 60 and doesn't count yet.
                var seen = plain.Pixels.Zip(own.Pixels).Count(it => Distance(it.First, it.Second) > 60);
                Assert.True(seen > few, $"{outfit} has {seen} pixels of its own from side {facing}.");

                // The backrest is drawn after the person and so covers part of the clothes, which
                // leaves what the player can see. From some sides there may be no backrest in
                // front. The caller owns the bitmap and disposes of it.
                SKBitmap Draw(Outfit outfit)
                {
                    var bitmap = new SKBitmap(200, 200);
                    using var canvas = new SKCanvas(bitmap);
                    canvas.Translate(100, 130);
                    People.Of(look, Tone.Blue, facing, Pose.Sit, outfit: outfit).Draw(canvas);
                    Seats.BackrestsInFront(SeatShape.Single, facing, Tone.Blue)?.Draw(canvas);
                    return bitmap;
                }
            }
    }

    /// <summary>The width of a river can be any number, but its banks consist of whole tiles.</summary>
    [Fact]
    public void The_meadows_beside_a_river_do_not_cover_the_water()
    {
        // The odd step gives about 1750 widths, nearly all of them fractions, so that the edge of
        // the water falls at many different places within a tile.
        for (var half = 400f; half < 640; half += 0.137f)
        {
            var seen = new SKRect(-half - 96, -1000, half + 96, 1000);
            // A meadow covers water if it ends to the right of the left bank and begins to the
            // left of the right bank. With a half width of 400, a piece at -500 whose picture
            // reaches 100 to the right ends exactly at the water and is fine. With 101 it would
            // cover one unit.
            Assert.DoesNotContain(Scenery.Banks(0, half, seen, default), piece =>
                piece.Picture.Name == "scenery/meadow" && piece.X + piece.Picture.Bounds.Right > -half && piece.X < half);
        }
    }

    /// <summary>
    /// Collects pictures for the check of bounds and builds them again on each call. The parts that
    /// go through all values of an enum include new values by themselves, but a new drawing with a
    /// name of its own has to be added here. Some drawings don't exist for every shape, side or
    /// look, and those nulls are filtered out. Pictures that occur twice do no harm, since the
    /// check looks at each one separately.
    /// </summary>
    public static IEnumerable<Picture> Pictures() =>
    [
        .. Enum.GetValues<Icon>().Select(icon => Icons.Of(icon, 100)),
        WidgetPictures.Button(300, 120, Tone.Green), WidgetPictures.Button(300, 120, Tone.Green, ButtonState.Down),
        WidgetPictures.Panel(500, 400), WidgetPictures.Frame(500, 400, Tone.Blue), WidgetPictures.Ribbon(500, 150, Tone.Red),
        WidgetPictures.Banner(1040, 256, Tone.Red), WidgetPictures.Card(300, 200), WidgetPictures.Tile(300, 150, Tone.Cream),
        WidgetPictures.Badge(60, Tone.Red), WidgetPictures.Counter(300, Icon.Coin, true), WidgetPictures.SwitchGroove(true),
        WidgetPictures.SliderKnob(), WidgetPictures.Cell(160, Tone.Blue), WidgetPictures.Sticker(200, Tone.Red),
        WidgetPictures.Portrait(Look.Of(1), Tone.Blue, 104), WidgetPictures.Speech(300, 200), WidgetPictures.Bar(300, 40),
        WidgetPictures.BarFill(300, 40, Tone.Green), WidgetPictures.Input(300, 90),
        .. from shape in Enum.GetValues<SeatShape>()
           from facing in Enumerable.Range(0, 4)
           from picture in new[]
           {
               Seats.Body(shape, facing, Tone.Blue), Seats.Body(shape, facing, Tone.Grey, SeatKind.Bolted),
               Seats.Backrests(shape, facing, Tone.Red), Seats.BackrestsInFront(shape, facing, Tone.Red), Seats.Shadow(shape, facing, true),
               Seats.Outline(shape, facing, SKColors.White), Seats.Ice(shape, facing, 3), Seats.Rockets(shape, facing),
           }
           where picture != null
           select picture,
        .. from look in Enumerable.Range(0, Look.All.Count)
           from facing in Enumerable.Range(0, 4)
           from pose in (Pose[])[Pose.Sit, Pose.Cheer, Pose.Walk1]
           select People.Of(Look.Of(look), Tone.Green, facing, pose, true),
        .. from outfit in Enum.GetValues<Outfit>()
           from facing in Enumerable.Range(0, 4)
           from pose in Enum.GetValues<Pose>()
           select People.Body(Look.Driver, Tone.Green, facing, pose, outfit: outfit),
        .. from look in Look.All.Append(Look.Driver).Append(Look.Elderly)
           from facing in Enumerable.Range(0, 4)
           from mood in Enum.GetValues<Mood>()
           from picture in new[] { People.Head(look, facing, mood), People.LongHair(look) }
           where picture != null
           select picture,
        .. Enumerable.Range(0, 4).Select(People.FeetUp),
        Seats.Lock, Seats.SteeringWheel, Seats.ElderlyRail, Seats.Zipper(1), People.Shadow, People.Ring(Tone.Red),
        People.Of(Look.Elderly, Tone.Teal, 2),
        Floors.Pit(3, 2), Floors.HatchHalf(2, 2, true), Floors.CounterPlate(Tone.Red), .. Enumerable.Range(0, 4).Select(Floors.Obstacle),
        .. from hat in Enum.GetValues<Hat>()
           from facing in Enumerable.Range(0, 4)
           from pose in (Pose[])[Pose.Sit, Pose.Walk1]
           from picture in new[] { People.WornHat(hat, Tone.Pink, facing), People.Hidden(facing, pose) }
           select picture,
        .. from vehicle in Vehicle.ReadAll(new Content().ReadText("vehicles"))
           from picture in new[]
           {
               Bodies.Underlay(vehicle), Bodies.Hull(vehicle), Bodies.SlideOut(vehicle), Bodies.Sill(vehicle), Bodies.Door(vehicle, 0, 0),
               Bodies.Door(vehicle, 0, 1), Coaches.Of(vehicle).Body, Bodies.Beams(vehicle),
           }
           select picture,
        .. Pieces.Ice, .. Pieces.Metal, .. Pieces.Confetti, .. Pieces.Smoke, .. Pieces.CoinFrames, Pieces.Dust, Pieces.Thump, Pieces.Flame,
        Pieces.Snooze, Pieces.Spark(Tone.Red), Pieces.Sparkle(Tone.Red), Seats.Screen(0), Seats.Screen(180),
        .. from kind in Enum.GetValues<PipeType>()
           from facing in Enumerable.Range(0, 4)
           from water in (Tone?[])[null, Tone.Of(PipeColor.Red)]
           select Pipework.Pipe(kind.OpeningsAt(facing), water),
        .. from side in PipeSideExtensions.All
           from isFull in (bool[])[false, true]
           from picture in new[] { Pipework.Source(side, Tone.Red, isFull), Pipework.Fountain(side, Tone.Red, isFull) }
           select picture,
        Pipework.Gush(Tone.Red), Pipework.FlowFront(Tone.Red), Pipework.FlowMark(Tone.Red), Pipework.Splash(Tone.Red),
        Pipework.Board(5, 5, 168, 7),
        Harbour.Boat, Harbour.BowWave, Harbour.Bracket, Harbour.Strap, Harbour.CrossPipe, Harbour.MiddlePipe(760), Harbour.GateTower(1),
        Harbour.Lamp(true), Harbour.Bolt(true, true), Harbour.Bolt(false, false), Harbour.Surge,
        PipeRulePictures.Turning, PipeRulePictures.Watering, PipeRulePictures.Gate, PipeRulePictures.Prize,
        TreasureTower.Roof, TreasureTower.Rider(Portrait.You), TreasureTower.Foot(Tone.Red),
        .. Enumerable.Range(1, 3).Select(kinds => TreasureTower.Floor(Tone.Red, kinds, 0)),
        StairTree.Plank(680, 178, Tone.Red), Coaches.Shadow, Coaches.Part(Tone.Red, -590, 0), Coaches.Part(Tone.Red, 0, 610),
        Canoes.YouLabel, PodiumBus.Body(Tone.Red), .. Enum.GetValues<Season>().Select(season => Town.Bush(0, season)), .. Surroundings().Distinct(),
    ];

    /// <summary>Returns the pictures of the scenery around all vehicles, except for strips and tiles, which are repeated.</summary>
    static IEnumerable<Picture> Surroundings()
    {
        // The pictures of repeated strips and tiles are higher than this. They may be cut off at their bounds, because the next strip or
        // tile continues them.
        const int highest = 400;
        // A view of 8000 by 4000 units makes the scenery lay out pieces far to both sides of the
        // vehicle. Many vehicles share the same pieces, so the caller removes duplicates.
        var seen = new SKRect(-4000, -2000, 4000, 2000);
        return from vehicle in Vehicle.ReadAll(new Content().ReadText("vehicles"))
               from piece in Scenery.Ground(vehicle, seen).Concat(Scenery.WaitingArea(vehicle, 0, seen))
               where piece.Picture.Bounds.Height < highest
               select piece.Picture;
    }

    [Fact]
    public void Every_colour_of_passengers_and_water_has_a_symbol()
    {
        // The first pipe colour is skipped, and the others are turned into tones, so that
        // passengers and water go through the same check.
        foreach (var tone in Tone.Passengers.Concat(Enum.GetValues<PipeColor>().Skip(1).Select(Tone.Of)))
        {
            using var bitmap = new SKBitmap(60, 60);
            using var canvas = new SKCanvas(bitmap);
            ColorSymbols.Draw(canvas, tone, 30, 30, 40);
            // The bitmap starts out transparent, so a missing symbol leaves no white at all. A
            // soft edge isn't pure white, so the symbol must cover at least one pixel completely.
            Assert.True(bitmap.Pixels.Any(pixel => pixel == SKColors.White), tone.Name);
        }
    }

    /// <summary>
    /// When the extra column opens, its floor slides out from under the vehicle's wall. Ladders, stripes and lamps are painted right up to
    /// the end of that wall.
    /// </summary>
    [Fact]
    public void The_open_extra_column_covers_nothing_that_is_painted_on_the_vehicle()
    {
        // An edge that is drawn twice looks a little less soft.
        const int reach = 60, depth = 40, soft = 60, few = 20;
        foreach (var vehicle in Vehicle.ReadAll(new Content().ReadText("vehicles")))
        {
            var plan = new BodyPlan(vehicle);
            // Cuts out a window of 60 by 40 units whose top left corner is at the given place on
            // the vehicle. The pictures are drawn in the order given, so later ones cover earlier
            // ones.
            SKBitmap Draw(float x, float y, params ReadOnlySpan<Picture> pictures)
            {
                var bitmap = new SKBitmap(reach, depth);
                using var canvas = new SKCanvas(bitmap);
                canvas.Translate(-x, -y);
                foreach (var picture in pictures)
                    picture.Draw(canvas);
                return bitmap;
            }
            // Looks at the vehicle's wall just above and just below each opening, 20 units away
            // from it. For a slide whose top is at 100, the upper window goes from 40 to 80.
            foreach (var slide in plan.SlideOutAreas())
                foreach (var y in (ReadOnlySpan<float>)[slide.Top - 20 - depth, slide.Bottom + 20])
                {
                    // The window begins one wall's width before the right end of the slide, which
                    // is where the open floor could cover the paint.
                    var x = slide.Right - BodyPlan.WallWidth;
                    using var shut = Draw(x, y, Bodies.Hull(vehicle));
                    using var open = Draw(x, y, Bodies.Hull(vehicle), Bodies.SlideOut(vehicle), Bodies.Sill(vehicle));
                    // Only pixels where the shut body is opaque count, because the floor may cover
                    // empty space beside the vehicle. Of the 2400 pixels in the window, up to 19
                    // may change noticeably.
                    var changed = shut.Pixels.Zip(open.Pixels).Count(it => it.First.Alpha == 255 && Distance(it.First, it.Second) > soft);
                    Assert.True(changed < few, $"{vehicle.Kind}: {changed} pixels of the body have changed.");
                }
        }
    }

    /// <summary>
    /// Adds up the differences of red, green and blue, from 0 for equal colours to 765 between
    /// black and white. For example, (200, 100, 50) and (190, 120, 50) are 10 + 20 + 0 = 30 apart.
    /// Transparency is ignored, so a caller that cares about it has to check alpha itself.
    /// </summary>
    static int Distance(SKColor one, SKColor other) =>
        Math.Abs(one.Red - other.Red) + Math.Abs(one.Green - other.Green) + Math.Abs(one.Blue - other.Blue);

    /// <summary>Pictures are drawn into bitmaps as large as their bounds, so anything outside would be cut off.</summary>
    [Fact]
    public void Pictures_draw_nothing_outside_their_bounds()
    {
        // Gathers the names of all faulty pictures first, so that one run reports them together.
        var cut = new List<string>();
        foreach (var picture in Pictures())
        {
            const int margin = 40;
            var bounds = SKRectI.Ceiling(picture.Bounds);
            // Leaves 40 pixels free on each side, where anything drawn too far out can land.
            // Bounds of 100 by 50 give a bitmap of 180 by 130.
            using var bitmap = new SKBitmap(bounds.Width + margin * 2, bounds.Height + margin * 2);
            using var canvas = new SKCanvas(bitmap);
            // Moved before clipping, because the clip is given in the picture's own coordinates.
            // It shuts out the inside of the bounds, so whatever still reaches the bitmap was
            // drawn beyond them.
            canvas.Translate(margin - bounds.Left, margin - bounds.Top);
            canvas.ClipRect(bounds, SKClipOperation.Difference);
            picture.Draw(canvas);
            canvas.Flush();
            // Looks at the bytes of all channels. Values up to 4 are let through as the faintest
            // trace of a soft edge.
            if (bitmap.GetPixelSpan().ContainsAnyInRange<byte>(5, 255))
                cut.Add(picture.Name);
        }
        Assert.True(cut.Count == 0, "Drawn beyond their bounds: " + string.Join(", ", cut));
    }

    /// <summary>Each strip of a street covers the end of the one before it a little. The player mustn't see a seam there.</summary>
    [Fact]
    public void The_end_of_a_street_strip_looks_like_the_beginning_of_the_next_one()
    {
        var vehicles = Vehicle.ReadAll(new Content().ReadText("vehicles"));
        // These kinds are looked up by name, and First throws if the list of vehicles no longer
        // has one of them.
        var backgrounds = from kind in (string[])["ferry", "cable car", "aeroplane", "airship"]
                     select MenuBackgrounds.Of(vehicles.First(vehicle => vehicle.Kind == kind));
        // The strips that are repeated side by side. A vehicle without a track gives null, which
        // OfType leaves out.
        Picture[] strips =
        [
            Grandstand.Crowd, Town.Ground(), Voyage.Quay, Voyage.Water, Cities.Wall, .. Enumerable.Range(0, Cities.Count).Select(Outline),
            .. backgrounds.SelectMany(background => (Picture[])[background.Far, background.Near]),
            .. vehicles.Select(vehicle => Coaches.Of(vehicle).Track).OfType<Picture>()
        ];
        // Comparing names with an empty list makes a failure say which strips have a seam. Several
        // vehicles may share a track, so each name is given once.
        Assert.Equal([], strips.Where(HasSeam).Select(strip => strip.Name).Distinct());

        static Picture Outline(int city) => Cities.Skyline(city, Hour.Noon);

        // A strip is drawn wider than the distance at which it is repeated, and the surplus lies
        // over the beginning of the next strip. Both must look alike, so each pixel at the
        // beginning is compared with the one a strip's width further right. A strip has to be
        // wider than that distance for anything to be compared.
        static bool HasSeam(Picture strip)
        {
            // At soft edges, the colours of two strips may differ a little.
            const int hardlySeen = 12, few = 150;
            var bounds = SKRectI.Ceiling(strip.Bounds);
            using var bitmap = new SKBitmap(bounds.Width, bounds.Height);
            using var canvas = new SKCanvas(bitmap);
            canvas.Translate(-bounds.Left, -bounds.Top);
            strip.Draw(canvas);
            canvas.Flush();
            // The distance in bytes, at four bytes per pixel.
            var next = (int)Town.StripWidth * 4;
            var row = bitmap.RowBytes;
            var pixels = bitmap.GetPixelSpan();
            var seen = 0;
            // The inner loop stops where the partner would fall into the next row. With a distance
            // of 100 pixels and a strip of 110, a row has 440 bytes, and the first 40 of them, or
            // 10 pixels, are compared.
            for (var y = 0; y < bounds.Height; y++)
                for (var i = y * row; i + next < (y + 1) * row; i++)
                    if (Math.Abs(pixels[i] - pixels[i + next]) > hardlySeen)
                        seen++;
            // Bytes are counted, not pixels, so a pixel that differs in all four channels counts
            // four times towards the 150.
            return seen > few;
        }
    }
}
