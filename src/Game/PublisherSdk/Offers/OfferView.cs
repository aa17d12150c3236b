using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Play;
using SkiaSharp;

namespace CoachHop.Game.PublisherSdk;

/// <summary>Shows an offer in front of the game, with the layout that the publisher has designed.</summary>
sealed class OfferView(
    DesignedOffer offer, string triggerPoint, PurchaseOption[] known, IReadOnlyDictionary<string, HadrixLiveOpsManager.LocalPrice> prices)
{
    readonly OfferUIData layout = offer.template ?? throw new InvalidDataException("There is no layout.");
    readonly Dictionary<string, SKImage> pictures = [];
    readonly List<PurchaseOption> options = [];
    readonly List<string> names = [];
    readonly List<Button> purchaseButtons = [];
    Page? page;

    public DesignedOffer Offer => offer;
    public string TriggerPoint => triggerPoint;
    public bool IsOpen => page.AliveOrNull() is { IsOpen: true };

    /// <summary>The purchase options whose prices this offer shows.</summary>
    public IReadOnlyList<PurchaseOption> Options => options;

    /// <summary>The names of the purchase options, for reports.</summary>
    public string JoinedNames => string.Join(", ", names);

    /// <summary>Loads the pictures of the offer, while the game goes on.</summary>
    public async Task Load()
    {
        foreach (var url in layout.components.Where(part => part.type is "image" or "button").Select(part => part.url).Distinct())
            pictures.Add(url, await WebPictures.Load(url));
    }

    /// <summary>
    /// Builds the page of the offer, one component in each frame, and then opens it. If this fails, the unfinished page is removed.
    /// </summary>
    public async Task Build(Action<PurchaseOption> buy, Action leave)
    {
        var made = Ui.FullPage("Offer").PauseLevel(PauseReason.Offer);
        try
        {
            var root = Ui.Element(made.Body, "UIContainer", layout.container.width, layout.container.height);
            foreach (var part in layout.components)
            {
                if (part.type == "image")
                    AddPicture(root, part);
                else if (part.type == "button")
                    AddButton(root, part, made, buy, leave);
                else if (part.type == "text")
                    AddText(root, part);
                await Task.Yield();
                if (!made.IsAlive)
                    throw new OperationCanceledException("The scene has ended.");
            }
            var fillsWidth = layout.components.Any(part => part.type == "image" && part.name.Contains("background")) && SpansWidth();
            root.Add<OfferScale>(scale =>
            {
                scale.LayoutSize = root.Box!.Size;
                scale.FillsWidth = fillsWidth;
                scale.ButtonsHalfWidth = ButtonsHalfWidth;
            });
        }
        catch
        {
            made.Owner.Destroy();
            throw;
        }
        page = made;
        page.Open();
    }

    public void Close() => page!.Close();

    public void AllowPurchase(bool isAllowed)
    {
        foreach (var button in purchaseButtons)
            button.IsInteractable = isAllowed;
    }

    bool SpansWidth()
    {
        var left = layout.components.Min(part => part.x);
        var right = layout.components.Max(part => part.x + part.width);
        return IsNear(left, 0) && IsNear(right, layout.container.width);

        static bool IsNear(float a, float b)
        {
            var tolerance = Math.Max(1e-6f * Math.Max(Math.Abs(a), Math.Abs(b)), 8 * float.Epsilon);
            return Math.Abs(b - a) < tolerance;
        }
    }

    /// <summary>
    /// The horizontal distance from the middle of the layout to the outer edge of the outermost button, which is usually the close button.
    /// </summary>
    float ButtonsHalfWidth => layout.components.Where(part => part.type == "button")
        .Select(part => Math.Abs(part.x + part.width / 2 - layout.container.width / 2) + part.width / 2).DefaultIfEmpty().Max();

    Picture PictureOf(string url)
    {
        var image = pictures[url];
        var halfWidth = image.Width / 2f;
        var halfHeight = image.Height / 2f;
        return new($"offer/{url}", new(-halfWidth, -halfHeight, halfWidth, halfHeight),
            canvas => canvas.DrawImage(image, -halfWidth, -halfHeight, new SKSamplingOptions(SKCubicResampler.Mitchell)));
    }

    /// <summary>Gives an element its name and size, and centres it on the box of its component.</summary>
    void Place(SceneObject it, ComponentData part, float width, float height)
    {
        it.Name = part.name;
        it.Box!.Size = new(width, height);
        it.At(part.x + part.width / 2 - layout.container.width / 2, layout.container.height / 2 - (part.y + part.height / 2));
    }

    /// <summary>Adds a picture in its own size, even if the component's box has a different one.</summary>
    void AddPicture(SceneObject root, ComponentData part)
    {
        var picture = PictureOf(part.url);
        Place(Ui.Picture(root, picture).Owner, part, picture.Bounds.Width, picture.Bounds.Height);
    }

    void AddButton(SceneObject root, ComponentData part, Page made, Action<PurchaseOption> buy, Action leave)
    {
        var it = Ui.Picture(root, PictureOf(part.url)).Owner;
        Place(it, part, part.width, part.height);
        var button = it.Add<Button>();
        if (part.action == "close")
        {
            button.Tapped = leave;
            made.CloseButton = button;
        }
        else if (part.action == "purchase")
        {
            button.NeedsDeliberateTap = true;
            purchaseButtons.Add(button);
            button.Tapped = () =>
            {
                if (offer.Field(part.name) is { } name && Array.Find(known, option => option.name == name) is { } option)
                    buy(option);
            };
        }
    }

    void AddText(SceneObject root, ComponentData part)
    {
        var field = offer.Field(part.name) ?? throw new InvalidDataException($"Dynamic field is missing: {part.name}");
        string? text = null;
        if (part.name.Contains("@price"))
            text = PriceOf(field, Typeface.Bold);
        else if (field != "")
            text = field;
        text ??= part.characters;
        if (text == null)
            throw new InvalidDataException($"There is no text: {part.name}");
        var (horizontal, vertical) = AlignmentOf(part);
        var label = Ui.Element(root, part.name, 0, 0).Add<Label>();
        Place(label.Owner, part, part.real_w, part.real_h);
        label.Text = text.Replace("\\n", "\n");
        label.Style = new(part.font_size, ComponentData.ColorOf(part.fill))
        {
            Bold = true, Wrap = false, IsRichText = false, MinSize = 1, HorizontalAlign = horizontal, VerticalAlign = vertical,
            BottomThickness = 0,
            Outline = part.stroke_weight > 0 ? ComponentData.ColorOf(part.stroke) : null,
            OutlineWidth = part.stroke_weight / Math.Max(1, part.font_size)
        };
        if (Math.Abs(part.rotation) > 0.001f)
            label.Owner.LocalAngles = new(0, 0, -float.RadiansToDegrees(part.rotation));
        // A text on a purchase button, such as the price, becomes part of the button. Otherwise, it could be visible before the button
        // appears.
        if (purchaseButtons.Find(button => button.Owner.Box!.Contains(label.Owner.Position.AsVector2())) is { } below)
            label.Owner.SetParent(below.Owner);
    }

    /// <summary>
    /// Returns the price of a purchase option as text, and adds the option to <see cref="Options"/>. Returns null if there is no option
    /// with this name.
    /// </summary>
    string? PriceOf(string name, Typeface typeface)
    {
        names.Add(name);
        if (Array.Find(known, option => option.name == name) is not { } option)
            return null;
        options.Add(option);
        switch (option.TypeEnum)
        {
            case PurchaseType.soft_currency or PurchaseType.hard_currency:
                return $"{option.Cost ?? throw new InvalidDataException($"{name} has no cost.")}";
            case PurchaseType.rewarded:
                return $"{option.Cost ?? throw new InvalidDataException($"{name} has no RewardedAdCount.")}";
            case PurchaseType.iap:
                var price = prices.GetValueOrDefault(option.value) ?? throw new InvalidDataException($"{name} has no local pricing.");
                return price.Text.EnumerateRunes().All(typeface.Has) ? price.Text : price.Plain;
            default:
                throw new InvalidDataException($"Purchase option type is undefined: {option.type}");
        }
    }

    static (TextAlign Across, TextAlign Down) AlignmentOf(ComponentData part)
    {
        var across = part.text_align_horizontal switch { "CENTER" => TextAlign.Middle, "RIGHT" => TextAlign.End, _ => TextAlign.Start };
        var down = part.text_align_vertical switch { "CENTER" => TextAlign.Middle, "BOTTOM" => TextAlign.End, _ => TextAlign.Start };
        return (across, part.text_align_horizontal is "LEFT" or "CENTER" or "RIGHT" or "JUSTIFY" ? down : TextAlign.Start);
    }
}

/// <summary>
/// Scales the layout of an offer to the window. A layout for the full width fills the width, and is flattened if it would be too high. Any
/// other layout is as high as the window, or smaller if its buttons wouldn't fit into the width.
/// </summary>
sealed class OfferScale : Component
{
    Vector2 window;

    public Vector2 LayoutSize { get; set; }
    public bool FillsWidth { get; set; }
    public float ButtonsHalfWidth { get; set; }

    protected override void OnCreate() => UpdateScale();
    protected override void OnFrame() => UpdateScale();

    void UpdateScale()
    {
        if (window == World.View.Size)
            return;
        window = World.View.Size;
        var scaleY = window.Y / LayoutSize.Y;
        var scaleX = FillsWidth ? window.X / LayoutSize.X : Math.Min(scaleY, window.X / 2 / ButtonsHalfWidth);
        Owner.LocalScale = new(scaleX, Math.Min(scaleX, scaleY), 1);
    }
}
