using Quorvale.Analytics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The last row that the figures have got, with all that it tells.</summary>
public sealed class AmplitudeTest : Widget
{
    private const int Longest = 2600;

    public AmplitudeTest(SceneObject parent) : base(parent, "figures")
    {
        var row = new Label(this, "", Style.Note) { Place = Place.TopLeft(0, 0, 1420, 720), Wrap = true, FromTop = true, Align = Align.Left };
        Add<Refresh>(refresh => refresh.Show = () => row.Text = TextBlock.Escape(CustomAnalyticsService.Instance.Last is var last && last.Length > Longest ? last[..Longest] : last));
    }
}
