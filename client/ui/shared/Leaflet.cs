using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A page over the screen in which it hangs. It waits unseen, and grows out of the middle when it is needed.</summary>
public abstract class Leaflet : Widget
{
    private const float Side = 170;

    private readonly Icon picture;

    protected Leaflet(SceneObject? parent, string name, float width, float height) : base(parent, name)
    {
        Place = Place.Fill();
        new Veil(this);
        Frame = new PopupFrame(this, "", width, height, Leave);
        picture = new Icon(Frame, "", Side) { Place = Place.TopLeft(-62, -72), Shadow = true, LocalEuler = new Vector3(0, 0, 10) };
        // A long title reaches as far as the picture: it is to be read whole.
        Frame.TitlePlate.MoveToFront();
        Frame.CloseKey?.MoveToFront();
        SetActive(false);
    }

    protected PopupFrame Frame { get; }

    /// <summary>What it is about, on its corner.</summary>
    protected string Picture { set => picture.Pin = value; }

    protected void Unfold()
    {
        SetActive(true);
        MoveToFront();
        UIClips.Pop.Play(this);
        picture.Punch(1.15f, 0.5f);
    }

    protected virtual void Leave() => SetActive(false);
}
