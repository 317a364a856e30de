using Quorvale.Engine;

namespace Quorvale;

/// <summary>What a bat or a ball adds to play, written beside it. Its figures count up.</summary>
public sealed class GearInfoPanel : Column
{
    private const float CountTime = 0.6f, Apart = 0.14f;

    private string shown = "";

    public GearInfoPanel(SceneObject parent) : base(parent, "gear info") => (Gap, TakesInput) = (14, false);

    /// <param name="id">Empty: there is nothing to tell.</param>
    public void Show(string id)
    {
        if (id == shown) return;
        shown = id;
        foreach (var sign in Children.ToArray()) sign.Destroy();
        var boosts = GearBoosts.Of(id);
        for (var i = 0; i < boosts.Count; i++) new Sign(this, boosts[i]).Come(i * Apart);
    }

    private sealed class Sign : Panel
    {
        private readonly GearBoostInfo boost;
        private readonly Label does;

        public Sign(SceneObject parent, GearBoostInfo boost) : base(parent, PanelKind.Float)
        {
            (this.boost, OwnSize, Scale) = (boost, new(350, 128), 0);
            new Icon(this, boost.mAttributeBoostType == null ? "star" : "up", 70) { Place = Place.Left(14) };
            new Label(this, boost.Name.ToUpperInvariant(), Style.Tag, Colour.Sun) { Place = Place.TopLeft(96, 14, 240), Align = Align.Left };
            does = new Label(this, "", Style.Strong, Colour.White) { Place = Place.TopLeft(96, 46, 244, 74), Wrap = true, Align = Align.Left, TextSize = 26 };
            Count(1);
        }

        public void Come(float after)
        {
            this.ScaleTo(1, 0.28f).With(Eases.BackOut).After(after);
            this.Tween(CountTime, Count).With(Eases.CubicOut).After(after + 0.1f);
        }

        private void Count(float share) => does.Text = boost.X_Val == 0 ? boost.Does
            : boost.Does.Replace($"{boost.X_Val:0.##}", boost.X_Val == MathF.Round(boost.X_Val) ? $"{MathF.Round(boost.X_Val * share):0}" : $"{boost.X_Val * share:0.0}");
    }
}
