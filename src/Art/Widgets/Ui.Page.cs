using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

// Pages, and elements that depend on a condition.
public static partial class Ui
{
    /// <summary>The open page in front of all others, if there is one.</summary>
    public static Page? TopPage => World.Current.FindAll<Page>().Where(page => page.IsOpen)
        .MaxBy(page => (page.Owner.Parent!.Get<Canvas>()!.DrawOrder, page.Owner.SiblingIndex));

    public static bool IsAnyPageOpen => World.Current.Any<Page>(page => page.IsOpen);

    /// <summary>Closes the pages of the scene, for example because the level has ended. Pages on a canvas of their own stay open.</summary>
    public static void ClosePages()
    {
        foreach (var page in World.Current.Find<Pages>()?.Owner.GetAllBelow<Page>() ?? [])
            page.Close();
    }

    /// <summary>Makes a page without opening it. Put elements into its body, then open it.</summary>
    /// <param name="title">Null for a page without a title.</param>
    /// <param name="frame">
    /// The colour of the page's frame, for example that of an event. Null for a simple page without a frame, such as a question.
    /// </param>
    /// <param name="banner">The colour behind the title.</param>
    /// <param name="canClose">Whether the page has a cross in the corner, which closes it.</param>
    /// <param name="canvas">
    /// The canvas of the page. If null, the page goes on the same canvas as the open page in front, or if no page is open, on the one that
    /// the scene's pages share.
    /// </param>
    public static Page Page(string? title, Tone? frame = null, Tone? banner = null, bool canClose = true, SceneObject? canvas = null)
    {
        var all = Element(canvas ?? TopPage?.Owner.Parent ?? Pages.Canvas, title ?? "Page", 0, 0);
        all.Box!.Fill();
        all.IsActive = false;
        var beside = Element(all, "Beside", 0, 0);
        beside.Box!.Fill(-12000);
        var backdrop = beside.Add<Backdrop>(b =>
        {
            b.Tint = new SKColor(0xFF7C86D8);
            b.Rim = new SKColor(0xB3101540);
        });

        var body = Column(all, 36);
        body.Name = "Body";
        // The page is slightly below the middle of the window, since its title rises above the plate.
        body.Box!.Offset = new(0, frame == null ? -24 : -72);
        var (width, edge) = frame == null ? (880, 50) : (960, 65);
        body.Get<Layout>()!.Padding = new(edge, frame == null ? 60 : 100);
        body.Add<Group>();
        body.Add<TouchBlocker>();
        body.Add<Plate>(p => p.Make = frame == null
            ? (w, h) => WidgetPictures.Panel(w, h) : (w, h) => WidgetPictures.Frame(w, h, frame));
        Element(body, "Room for the banner", width - 2 * edge, title == null ? 0 : 36);

        var tone = banner ?? Tone.Red;
        Label? label = null;
        if (title != null)
            label = frame == null ? Ribbon(body, title, tone, width + 80) : Banner(body, title, tone);
        var page = all.Add<Page>(p => (p.Body, p.Backdrop, p.Title) = (body, backdrop, label));
        if (canClose)
        {
            var (x, y) = title == null ? (-10, -10)
                : frame == null ? (10, 60)
                : (-8, -70);
            page.CloseButton = Button(body, Art.Icon.Close, Tone.Red, page.Close, 116).At(x, y, 1, 1);
        }
        beside.Add<TouchBlocker>().Tapped = () =>
        {
            if (!page.IsQuestion)
                page.CloseButton?.Tap();
        };
        return page;
    }

    /// <summary>A page whose inner area is tinted with the colour of its frame, for example for an offer.</summary>
    public static Page TintedPage(string title, Tone tone)
    {
        var page = Page(title, tone, tone);
        page.Body.Get<Plate>()!.Make = (w, h) => WidgetPictures.Frame(w, h, tone, isTinted: true);
        UnscaledPicture(page.Body, WidgetPictures.Fan).At(0, -WidgetPictures.PageRimWidth, 0.5f, 1).SiblingIndex = 0;
        return page;
    }

    /// <summary>A page that fills the window. The elements in its body aren't arranged automatically, so each needs a position.</summary>
    public static Page FullPage(string name)
    {
        var root = Element(Pages.Canvas, name, 0, 0);
        root.Box!.Fill();
        root.IsActive = false;
        var behind = Element(root, "Beside", 0, 0);
        behind.Box!.Fill(-3000);
        var body = Edges(root, "Body", isWide: true);
        body.Add<Group>();
        body.Add<TouchBlocker>();
        return root.Add<Page>(page =>
        {
            page.Body = body;
            page.Backdrop = behind.Add<Backdrop>();
            page.FillsWindow = true;
        });
    }

    static Label Ribbon(SceneObject parent, string title, Tone tone, float width)
    {
        var it = Element(parent, "Ribbon", width, 170).At(0, 0, 0.5f, 1);
        it.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Ribbon(w, h, tone));
        return Label(it, title, style: TextStyles.On(tone, 84)).In(width - 240, 130).At(0, 15);
    }

    static Label Banner(SceneObject parent, string title, Tone tone)
    {
        // Radius of the circle along which the title is bent, like the banner behind it.
        const float archRadius = 5200;
        var it = Picture(parent, WidgetPictures.Banner(1040, 256, tone)).At(0, 24, 0.5f, 1).Owner;
        return Label(it, title, style: TextStyles.On(tone, 92) with { ArchRadius = archRadius }).In(780, 130).At(0, 34);
    }

    public static T ShowWhile<T>(this T it, Func<bool> holds) where T : Component
    {
        it.Owner.ShowWhile(holds);
        return it;
    }

    public static SceneObject ShowWhile(this SceneObject it, Func<bool> holds)
    {
        // The parent checks the condition, because an element that is switched off isn't updated and couldn't switch itself on again.
        it.Parent!.Add<VisibleWhile>(condition => (condition.Element, condition.Holds) = (it, holds));
        return it;
    }

    /// <summary>Enables a button only while a condition is true. At other times the button stays visible, but is grey.</summary>
    public static Button EnableWhile(this Button it, Func<bool> holds)
    {
        it.Owner.Add<EnabledWhile>(enabler => enabler.Holds = holds);
        return it;
    }

    /// <summary>Disables a button after the given time, so that the player can't buy or begin something that has ended.</summary>
    public static Button DisableAfter(this Button it, TimeSpan left)
    {
        var clock = World.Current.Clock;
        var end = clock.UtcNow + left;
        return it.EnableWhile(() => clock.UtcNow < end);
    }
}
