using Quorvale.Engine;

namespace Quorvale;

/// <summary>How good he is at something, what his next level adds, and how good he can become.</summary>
public sealed class AttributeStatUI : Widget
{
    private readonly Label name, value;
    private readonly Icon pin;
    private readonly Bar bar;

    public AttributeStatUI(SceneObject parent) : base(parent, "skill")
    {
        pin = new Icon(this, "star", 62) { Place = Place.Left(0) };
        name = new Label(this, "", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(74) };
        value = new Label(this, "", Style.Label) { Place = Place.TopRight(0, -4) };
        bar = new Bar(this) { Place = Place.AlongBottom(32, 6, 72) };
    }

    public void Show(string skill, string sign, int now, int more, int most)
    {
        (name.Text, pin.Pin) = (skill, sign);
        value.Text = more > 0 ? $"{now} <color=#{Theme.Current[Role.Gain].Deep.ToString()[3..]}>+{more}</color>" : $"{now}";
        (bar.Most, bar.Value, bar.Role) = (Math.Max(1, most), now, Role.Own);
    }

    /// <summary>What he could be, for as long as somebody wants to see it.</summary>
    public void Dream(int skill) => (value.Text, bar.Value, bar.Role) = ($"{skill}", skill, Role.Sun);
}
