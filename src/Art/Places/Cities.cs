/*
 * Draws the backdrop of a menu street in two strips: a hazy city skyline and, in front of it, a
 * balustrade with pennants. Skyline picks a set of path strings by number and a pair of colours by
 * hour, and passes each string through Draw, which fills it with one gradient shared by the whole
 * city. BackgroundOf joins such a skyline to Wall, a single picture that depends on neither city
 * nor hour. Both strips come from Town.StripOf, which gets a name, a height and a drawing
 * callback. Heights are negative y values, and the shapes are carried down to y = 20, a little
 * below the ground line at 0.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// The twelve cities of the Champions League, as outlines in the haze: New York, London, Paris, Amsterdam, Rome, Barcelona, an Irish coast,
/// Heidelberg, Warsaw, Athens, Istanbul and Giza. On a phone, the name of the game can hide the middle of a city, except for the lowest 260
/// units. The tallest buildings are therefore 240 to 320 units to the left or right of the middle, where they can be seen beside the name.
/// </summary>
public static class Cities
{
    /// <summary>
    /// The height handed to Town.StripOf for a skyline. The tallest tips in the outlines are at y =
    /// -486, so 14 units remain above them. Raise this value before adding a building that goes
    /// higher than 500.
    /// </summary>
    const float Highest = 500;

    /// <summary>The colours of a city's outline at its top and at its foot, for each time of day.</summary>
    static readonly (SKColor Above, SKColor Below)[] hazes =
        [(new(0xFF5F9BE6), new(0xFFA9D2F8)), (new(0xFF8F62BE), new(0xFFD98FB4)), (new(0xFF2A2A74), new(0xFF6344A2))];

    /// <summary>
    /// Each string in Solid is filled on its own, so buildings may overlap if they are separate
    /// strings. Strings joined with + are one path, in which an overlap is cut out. In the first
    /// city, the towers from x = -128 to -64 stand in front of a deck that covers y = -76 to 20;
    /// joined into one string, they would have a hole there. Where the ground reaches x = -576 and
    /// 576, it has the same height at both ends, so that repeated strips meet without a step. Shade
    /// is a darker layer over the solid parts, or "" for none.
    /// </summary>
    static readonly (string[] Solid, string Shade)[] outlines =
    [
        ([
            "M-320 20V-250H-306V-330H-290V-392H-278V-440H-274V-484H-270V-440H-266V-392H-254V-330H-238V-250H-224V20Z",
            "M-128 20V-236H-64V20ZM-116 -110V-170Q-106 -196 -99 -170V-110ZM-93 -110V-170Q-86 -196 -76 -170V-110ZM64 20V-236H128V20Z"
                + "M76 -110V-170Q86 -196 93 -170V-110ZM99 -110V-170Q106 -196 116 -170V-110Z",
            "M-576 -76H576V20H-576Z", "M-420 -84Q-240 -110 -96 -228Q0 -96 96 -228Q240 -110 420 -84Q240 -98 96 -216Q0 -84 -96 -216Q-240 -98 -420 -84Z",
            "M-200 -80V-146H-196V-80ZM-160 -80V-172H-156V-80ZM-40 -80V-172H-36V-80ZM-2 -80V-158H2V-80ZM36 -80V-172H40V-80Z"
                + "M156 -80V-172H160V-80ZM196 -80V-146H200V-80Z",
            "M222 20V-130H236V-196H308V-130H322V20Z"
                + "M246 -196L254 -330Q246 -360 262 -372L252 -392L266 -386L272 -404L278 -386L292 -392L282 -372Q292 -362 290 -346"
                + "L312 -432L322 -428L300 -326L298 -196Z"
                + "M306 -430Q308 -456 320 -466Q328 -450 326 -428Z"
        ], ""),
        ([
            "M238 20V-330H232V-346H246L272 -484L298 -346H312V-330H306V20ZM272 -312A24 24 0 1 0 272 -264A24 24 0 1 0 272 -312Z",
            "M-150 20V-188H-158V-202H-146L-112 -262L-78 -202H-66V-188H-74V20ZM74 20V-188H66V-202H78L112 -262L146 -202H158V-188H150V20Z",
            "M-80 -172H80V-150H-80Z", "M-576 -74H576V20H-576Z",
            "M-420 -84Q-240 -96 -140 -186V-168Q-240 -80 -420 -70ZM420 -84Q240 -96 140 -186V-168Q240 -80 420 -70Z",
            "M-272 -420A124 124 0 1 0 -272 -172A124 124 0 1 0 -272 -420ZM-272 -406A110 110 0 1 1 -272 -186A110 110 0 1 1 -272 -406Z",
            "M-276 -300L-330 20H-312L-272 -280L-232 20H-214L-268 -300ZM-384 -298H-160V-294H-384ZM-274 -410H-270V-186H-274Z"
                + "M-352 -378L-349 -381L-191 -215L-194 -212ZM-352 -215L-349 -212L-191 -378L-194 -381Z"
        ], ""),
        ([
            "M166 20Q236 -70 252 -170Q266 -270 272 -420L277 -486L282 -420Q288 -270 302 -170Q318 -70 388 20Z"
                + "M240 -60H314Q296 -108 277 -108Q258 -108 240 -60ZM264 -122L290 -122L277 -186ZM268 -218H286L277 -290ZM272 -316H282L277 -386Z",
            "M246 -110H308V-98H246ZM254 -208H300V-198H254ZM266 -424H288V-416H266Z",
            "M-108 20V-246H108V20H46V-128A46 50 0 0 0 -46 -128V20Z",
            "M-350 20V-120H-322V-196H-314Q-314 -290 -266 -300V-336H-262V-356H-258V-336H-254V-300Q-206 -290 -206 -196H-198V-120H-170V20Z",
            "M-576 -66H-430L-410 -92H-370V20H-576ZM576 -66H450L430 -92H396V20H576Z"
        ], ""),
        ([
            "M-196 20V-176H-186V-200H-172V-224H-134V-200H-120V-176H-110V20ZM-106 20V-190Q-94 -196 -90 -232H-50Q-46 -196 -34 -190V20Z",
            "M-30 20V-160L10 -250L50 -160V20ZM54 20V-184H66V-206H80V-236H110V-206H124V-184H136V20Z"
                + "M140 20V-150Q156 -206 180 -212Q204 -206 220 -150V20Z",
            "M246 20L258 -250H300L312 20ZM256 -250Q260 -286 279 -288Q298 -286 302 -250Z",
            "M284 -270L374 -420L358 -430L276 -282ZM284 -274L434 -184L444 -200L284 -290ZM274 -274L184 -124L200 -114L282 -262Z"
                + "M274 -282L124 -372L114 -356L270 -266Z",
            "M-306 20V-260H-300V-290H-292V-340H-286Q-282 -372 -273 -376V-450H-269V-376Q-260 -372 -256 -340H-250V-290H-242V-260H-236V20Z"
                + "M-576 -62H-540L-500 -110L-460 -62L-420 -110L-380 -62L-340 -110L-306 -62V20H-576Z"
                + "M576 -62H540L500 -110L460 -62L420 -110L380 -62L340 -110L306 -62V20H576Z"
        ], ""),
        ([
            "M-190 20V-182L-170 -246Q-60 -262 60 -246L84 -206L120 -200L140 -156L186 -150V20ZM-160 -204V-170Q-150 -188 -140 -170V-206Z"
                + "M-112 -210V-174Q-102 -192 -92 -174V-212ZM-64 -212V-176Q-54 -194 -44 -176V-212ZM-16 -212V-176Q-6 -194 4 -176V-212Z"
                + "M32 -210V-174Q42 -192 52 -174V-208ZM-160 -142V-104H-140V-142Q-150 -158 -160 -142ZM-112 -146V-108H-92V-146Q-102 -162 -112 -146Z"
                + "M-64 -148V-110H-44V-148Q-54 -164 -64 -148ZM-16 -148V-110H4V-148Q-6 -164 -16 -148ZM32 -146V-108H52V-146Q42 -162 32 -146Z"
                + "M80 -142V-104H100V-142Q90 -158 80 -142ZM126 -134V-100H146V-134Q136 -150 126 -134Z",
            "M-370 20V-150H-338V-226H-330Q-330 -330 -286 -346V-376H-280V-396H-274V-420H-270V-396H-264V-376H-258V-346"
                + "Q-214 -330 -214 -226H-206V-150H-174V20Z",
            "M268 20Q276 -160 262 -290H276L282 -256L292 -290H304Q284 -160 288 20Z",
            "M176 -300Q190 -372 280 -382Q370 -372 384 -300Q330 -282 280 -290Q226 -282 176 -300Z",
            "M392 20V-166H402V20Z", "M330 -172Q340 -216 394 -222Q448 -216 458 -172Q394 -158 330 -172ZM-576 -60H-360V20H-576ZM576 -60H360V20H576Z"
        ], ""),
        ([
            "M188 20V-220Q196 -330 208 -380L204 -396H220L216 -380Q228 -330 236 -220V20Z"
                + "M236 20V-280Q244 -400 256 -462L250 -482H270L264 -462Q276 -400 284 -280V20Z",
            "M280 20V-280Q288 -400 300 -462L294 -482H314L308 -462Q320 -400 328 -280V20Z"
                + "M328 20V-220Q336 -330 348 -380L344 -396H360L356 -380Q368 -330 376 -220V20ZM376 20V-90H410V20Z",
            "M-322 20V-250Q-322 -420 -272 -440Q-222 -420 -222 -250V20Z",
            "M-160 20V-140Q-150 -206 -110 -190Q-80 -240 -40 -196Q-10 -256 40 -206V-236H34V-246H44V-258H52V-246H62V-236H56"
                + "V-196Q90 -206 110 -170Q140 -176 150 -120V20Z"
                + "M-124 -130A16 20 0 0 0 -92 -130A16 20 0 0 0 -124 -130ZM-60 -136A18 22 0 0 0 -24 -136A18 22 0 0 0 -60 -136Z"
                + "M74 -130A16 20 0 0 0 106 -130A16 20 0 0 0 74 -130Z",
            "M-576 -62H-430V-96H-350V20H-576ZM576 -62H440V-96H400V20H576Z"
        ], ""),
        ([
            "M-576 -56H-540Q-400 -150 -180 -110Q0 -180 190 -120Q380 -150 540 -56H576V20H-576Z",
            "M-304 20L-298 -356H-308L-272 -460L-236 -356H-246L-240 20ZM-278 -320V-292H-266V-320Z",
            "M-130 20V-216H-130V-240H-112V-226H-98V-240H-80V-226H-66V-240H-48V-170H-30V-184H-14V-170H2V-184H18V-170H34"
                + "V-250H52V-236H66V-250H84V-236H98V-250H118V20Z"
                + "M-96 -196V-168H-84V-196ZM70 -206V-174H82V-206Z",
            "M256 20L262 -250H216V-286H262L264 -340H288L290 -286H336V-250H290L296 20ZM226 20V-110H326V20Z",
            "M276 -328A60 60 0 1 0 276 -208A60 60 0 1 0 276 -328ZM276 -310A42 42 0 1 1 276 -226A42 42 0 1 1 276 -310Z"
        ], ""),
        ([
            "M-576 -56H-540Q-420 -130 -230 -150Q-60 -230 110 -170Q320 -130 540 -56H576V20H-576Z",
            "M-150 -120V-214H-140V-232H-126V-218H-112V-232H-98V-190H-50V-246L-20 -262L10 -246V-196H70V-226H76"
                + "Q80 -256 94 -258Q108 -256 112 -226H118V-120Z"
                + "M-82 -178V-152H-70V-178ZM-30 -222V-192H-10V-222ZM30 -178V-152H42V-178Z",
            "M206 20V-280H200V-294H208Q206 -330 226 -346Q220 -372 238 -380V-410H242V-380Q260 -372 254 -346Q274 -330 272 -294H280V-280H274V20Z"
                + "M286 20V-280H280V-294H288Q286 -330 306 -346Q300 -372 318 -380V-410H322V-380Q340 -372 334 -346Q354 -330 352 -294H360V-280H354V20Z"
                + "M270 20V-170H290V20Z",
            "M-306 20V-300H-312V-314H-302Q-304 -356 -284 -372V-390H-280Q-280 -410 -270 -412V-474H-266V-412"
                + "Q-256 -410 -256 -390H-252V-372Q-232 -356 -234 -314H-224V-300H-230V20Z"
                + "M-230 -140L-180 -140L-160 -90V20H-230Z"
        ], ""),
        ([
            "M180 20V-120H204V-196H226V-236H240V-330H248V-366H258V-398H268V-420H274V-486H278V-420H284V-398H294V-366H304"
                + "V-330H312V-236H326V-196H348V-120H372V20Z",
            "M-306 20V-280H-312V-296H-298V-330H-290Q-290 -366 -274 -372V-400H-278V-404H-274V-430H-270V-404H-266V-400H-270"
                + "V-372Q-254 -366 -254 -330H-246V-296H-232V-280H-238V20Z"
                + "M-272 -270A16 16 0 1 0 -272 -238A16 16 0 1 0 -272 -270Z",
            "M-238 20V-150L-190 -178H-140V20ZM-136 20V-170L-100 -226L-64 -170V20ZM-60 20V-190H-52Q-50 -216 -26 -220Q-2 -216 0 -190H8V20Z"
                + "M12 20V-160L50 -232L88 -160V20ZM92 20V-180H104V-200H118V-216H134V-200H148V-180H160V20Z",
            "M-576 -62H-440V-110H-380V-80H-306V20H-576ZM576 -62H470V-150H430V-100H370V20H576Z"
        ], ""),
        ([
            "M-576 -56H-540L-330 -70L-220 -112H220L330 -70L540 -56H576V20H-576Z",
            "M-196 -104V-122H196V-104ZM-184 -122V-196H-160V-122ZM-136 -122V-196H-112V-122ZM-88 -122V-196H-64V-122ZM-40 -122V-196H-16V-122Z"
                + "M16 -122V-196H40V-122ZM64 -122V-196H88V-122ZM112 -122V-196H136V-122ZM160 -122V-196H184V-122Z",
            "M-200 -194V-214H-192L0 -262L192 -214H200V-194Z",
            "M246 20V-352H236V-366H226V-384H328V-366H318V-352H308V20ZM262 -40V-336H266V-40ZM288 -40V-336H292V-40Z",
            "M-330 20V-110H-318V-190H-312Q-310 -250 -273 -262V-286H-281V-292H-273V-304H-269V-292H-261V-286H-269V-262"
                + "Q-232 -250 -230 -190H-224V-110H-212V20Z"
                + "M-396 20V-280H-330V20ZM-380 -262V-214H-346V-262Q-363 -284 -380 -262Z"
        ], ""),
        ([
            "M-144 -126A144 130 0 0 1 144 -126V20H-144Z", "M-5 -240V-286H5V-240Z",
            "M-190 -120A62 62 0 0 1 -66 -120V20H-190ZM66 -120A62 62 0 0 1 190 -120V20H66Z",
            "M-252 -104A44 44 0 0 1 -164 -104V20H-252ZM164 -104A44 44 0 0 1 252 -104V20H164Z",
            "M-299 20V-400L-286 -478L-273 -400V20ZM273 20V-400L286 -478L299 -400V20Z",
            "M-309 -372H-263V-360H-309ZM-307 -299H-265V-287H-307ZM263 -372H309V-360H263ZM265 -299H307V-287H265Z",
            "M-576 -62H-480A34 34 0 0 1 -412 -62H-300V20H-576ZM576 -62H480A34 34 0 0 0 412 -62H300V20H576Z"
        ], ""),
        ([
            "M-540 20L-250 -335L30 20Z", "M-150 20L30 -232L230 20Z", "M60 20L312 -300L540 20Z",
            "M146 20Q158 -70 150 -150L158 -152Q168 -70 160 20ZM-124 20Q-112 -60 -118 -130L-110 -132Q-102 -60 -110 20Z",
            "M152 -148Q110 -190 92 -140Q120 -162 152 -148Q194 -190 212 -140Q184 -162 152 -148Q130 -204 152 -214Q176 -204 152 -148Z"
                + "M-116 -128Q-154 -166 -170 -122Q-146 -142 -116 -128Q-78 -166 -62 -122Q-86 -142 -116 -128Q-136 -178 -116 -188Q-94 -178 -116 -128Z"
        ], "M-250 -335L30 20H-190ZM30 -232L230 20H70ZM312 -300L540 20H368Z"),
    ];

    /// <summary>
    /// Taken from the array, so it grows with each city that is added. Numbers from 0 to Count - 1
    /// give each city once. A city inserted in the middle shifts the numbers of those after it.
    /// </summary>
    public static int Count => outlines.Length;

    /// <summary>The skyline of a city, as a strip that can be repeated side by side.</summary>
    /// <param name="number">The city's number in the order above, from 0. After the last city, the first one follows again.</param>
    public static Picture Skyline(int number, Hour hour) => Town.StripOf($"city/{number}/{hour}", Highest, canvas =>
    {
        // The cast to uint keeps the index in range for negative numbers too, since a plain %
        // would give a negative remainder. With twelve cities, 12 gives 0 and 13 gives 1. Negative
        // numbers don't count backwards from the last city: -1 becomes 4294967295, which gives 3.
        // The picture's name contains the number as it was passed, so 0 and 12 are the same
        // drawing under two names.
        var (solid, shade) = outlines[(int)((uint)number % outlines.Length)];
        // The hour's numeric value is the index, so the pairs in hazes must be in the order of the
        // Hour values. An hour without a pair fails here with an IndexOutOfRangeException.
        var (above, below) = hazes[(int)hour];
        // One paint serves all parts. Its gradient is fixed to the canvas and not to a shape, so
        // parts have the same colour at the same height and merge into one silhouette where they
        // overlap.
        using var paint = new SKPaint { IsAntialias = true, Shader = Haze(above, below) };
        // The haze colours are opaque and the paint is the same, so the order of the solid parts
        // makes no difference to the result.
        foreach (var part in solid)
            Draw(canvas, part, paint);
        // Only the last city, the one with the pyramids, has a shade. For the others the drawing
        // ends here.
        if (shade == "")
            return;
        // The upper haze colour is the darker one of each pair, so a thin layer of it darkens the
        // sides of the pyramids while the gradient still shows through.
        using var dark = new SKPaint { IsAntialias = true, Color = above.Fade(0.4f) };
        // This has to follow the solid parts, because it tints what is already on the canvas. The
        // three triangles of the shade are one string, but they don't overlap, so none of them
        // cuts a hole in another.
        Draw(canvas, shade, dark);
    });

    /// <summary>The background of the menu's street during the Champions League: one of the league's cities, behind a low wall.</summary>
    public static MenuBackground BackgroundOf(int number, Hour hour) => new(Skyline(number, hour), Wall) { HasTrees = false };

    /// <summary>The low wall behind the road, with the league's pennants.</summary>
    public static Picture Wall { get; } = Town.StripOf("league-wall", 240, canvas =>
    {
        // Balusters and posts begin half a step from the left edge, so that their spacing goes on
        // across the seam between two strips. This works if the strip's width is a multiple of
        // 270, and so also of 30. In a strip 1080 wide, for example, posts would stand at -405,
        // -135, 135 and 405, and the next strip's first post would follow at 675, again 270
        // further on.
        const float left = -Town.StripWidth / 2, right = Town.StripWidth / 2, post = 270;
        // The base, from y = -26 down to 20. Like the rails it spans Town.FullWidth, whereas
        // balusters and posts are placed within Town.StripWidth.
        canvas.Fill(Shape.Box(Town.Left, -26, Town.FullWidth, 46, 0), Tone.Pearl.Light, Tone.Pearl.Side);
        // Each baluster is symmetrical about x, with its foot at -24, 2 units below the top of the
        // base, so that no gap shows between them.
        for (var x = left + 15; x < right; x += 30)
            canvas.Fill(Shape.Of($"M{x - 6} -24C{x - 15} -54 {x - 4} -74 {x - 7} -104H{x + 7}C{x + 4} -74 {x + 15} -54 {x + 6} -24Z"),
                SKColors.White, Tone.Pearl.Side);
        // Drawn after the balusters because it covers their upper ends: the rail reaches down to
        // -98, and they end at -104.
        canvas.Fill(Shape.Box(Town.Left, -124, Town.FullWidth, 26, 0), SKColors.White, new SKColor(0xFFD5DEF4));
        // A dark line from -100 to -95, which overlaps the rail's lower edge by 2 units.
        canvas.Fill(Shape.Box(Town.Left, -100, Town.FullWidth, 5, 0), Tone.Pearl.Side);
        // Posts come last and cover the rails and balusters behind them. As 135 = 15 + 4 * 30 and
        // 270 = 9 * 30, each post stands exactly on a baluster and hides it completely. If either
        // spacing changes, balusters may stick out beside the posts.
        for (var x = left + post / 2; x < right; x += post)
        {
            canvas.Fill(Shape.Box(x - 24, -150, 48, 170, 6), SKColors.White, new SKColor(0xFFCBD6F0));
            // The cap juts out 7 units on each side of the post and overlaps its top by 10.
            canvas.Fill(Shape.Box(x - 31, -160, 62, 20, 8), SKColors.White, Tone.Pearl.Side);
            // The ball's lowest point is at -158, 2 units inside the cap, so it seems to rest
            // there. Its top at -202 is the highest point of the wall and must stay within the 240
            // units given to Town.StripOf.
            canvas.Fill(Shape.Disc(x, -180, 22), Tone.Yellow.Light, Tone.Yellow.Side);
            canvas.Fill(Shape.Oval(x - 7, -188, 7, 5), SKColors.White.Fade(0.8f));
            // A pennant 38 wide on a post of 48, which leaves 5 units free on each side. Its tails
            // hang down to -56, and the notch between them rises to -74.
            canvas.Fill(Shape.Of($"M{x - 19} -132H{x + 19}V-56L{x} -74L{x - 19} -56Z"), Tone.Purple.Main, Tone.Purple.Side);
            canvas.Fill(Shape.Star(x, -104, 12, 6), Tone.Yellow.Light, Tone.Yellow.Main);
        }
    });

    /// <summary>
    /// The colours blend between y = -420 and 0, with an even mix at -210. Clamp keeps the plain
    /// upper colour for spires above -420 and the plain lower colour for the feet below 0.
    /// </summary>
    static SKShader Haze(SKColor above, SKColor below) =>
        SKShader.CreateLinearGradient(new(0, -420), new(0, 0), [above, below], SKShaderTileMode.Clamp);

    /// <summary>Draws an outline. A part of its path that is inside another part becomes a hole, such as a window.</summary>
    static void Draw(SKCanvas canvas, string outline, SKPaint paint)
    {
        // The path is changed and disposed of here, so it must not be shared with other code.
        using var path = Shape.Of(outline);
        // With Skia's default winding rule, a hole would depend on the direction in which its
        // outline runs. The tower windows of the first city run the same way round as their walls
        // and would be filled in. With even-odd only the nesting counts, so a shape inside a hole
        // is solid again.
        path.FillType = SKPathFillType.EvenOdd;
        canvas.DrawPath(path, paint);
    }
}
