using Quorvale.Engine;

namespace Quorvale;

/// <summary>Stands where a list has nothing to show yet: a picture, a sentence, and where there is one, the way to fill it.</summary>
public sealed class EmptyNote : Column
{
    private const float Aside = 340, AboveHead = 0.2f;

    private readonly Icon icon;
    private readonly Label text;
    private Label? hint;
    private readonly Button? way;
    private BaseCharacterLoader? company;

    /// <param name="isOnRoom">Without a pad below it.</param>
    public EmptyNote(SceneObject? parent, string pin, string text, string way = "", Action? go = null, bool isOnRoom = false) : base(parent, "nothing yet")
    {
        (Place, Gap, Across) = (Place.Centre(), 26, Lean.Middle);
        icon = new Icon(this, pin, 170);
        this.text = new Label(this, text, Style.Title, isOnRoom ? Colour.White : Colour.Quiet) { Outline = isOnRoom ? 6 : 0 };
        if (go != null) this.way = new Button(this, way, go, Role.Primary) { Size = new(360, 112) };
    }

    /// <summary>Nothing to say, nothing to see.</summary>
    public string Text
    {
        set
        {
            text.Text = value;
            SetActive(value != "");
        }
    }

    public string Pin { set => icon.Pin = value; }

    /// <summary>What one can do about it.</summary>
    public string Hint
    {
        set => (hint ??= new Label(this, "", Style.Body, Colour.Quiet) { Size = new(860, 0), Wrap = true, Align = Align.Centre,
            SiblingIndex = text.SiblingIndex + 1 }).Text = value;
    }

    /// <summary>Others look here, too, and cannot go his way.</summary>
    public bool HasWay { set => way?.SetActive(value); }

    /// <summary>One of the player's own legends waits beside it for what he will do.</summary>
    public bool HasCompany
    {
        set
        {
            Place = Place.Centre(value ? Aside : 0);
            if (value && company == null && UserSession.Instance.Captain is { } legend)
            {
                // On a pad he stands on its edge, in a room on that of the screen.
                company = new BaseCharacterLoader(Parent)
                {
                    Place = Place.Bottom(8, 640, 660 * (1 + AboveHead), -Aside), TakesInput = false, Headroom = AboveHead,
                };
                if (text.Outline > 0) company.GrowDown(Place.Bottom(-20, 740, 740 * (1 + AboveHead), -Aside));
                company.LoadCharacter(legend);
            }
            company?.SetActive(value && ActiveSelf);
        }
    }

    protected override void ActiveChanged()
    {
        base.ActiveChanged();
        company?.SetActive(ActiveSelf);
    }
}
