namespace Quorvale.Engine;

/// <summary>A named thing in the world or on the canvas. It carries components and children, and takes both with it.</summary>
public partial class SceneObject : Living
{
    private readonly List<Component> components = [];
    private readonly List<SceneObject> children = [];
    private Scene? scene;
    private bool active = true;

    public SceneObject(string name, SceneObject? parent = null)
    {
        var game = Game.Current;
        Name = name;
        Id = game.NextId++;
        if (parent is null)
        {
            scene = game.ActiveScene;
            scene.Roots.Add(this);
            IsActive = true;
        }
        else
        {
            Parent = parent;
            parent.children.Add(this);
            IsActive = parent.IsActive;
        }
    }

    public string Name { get; set; }
    public string Tag { get; set; } = "";
    public int Layer { get; set; }
    public int Id { get; }
    public SceneObject? Parent { get; private set; }
    public IReadOnlyList<SceneObject> Children => children;
    public Scene Scene => scene ?? Parent!.Scene;

    /// <summary>The object's own flag. Whether it really lives also depends on its parents: see <see cref="IsActive"/>.</summary>
    public bool ActiveSelf => active;

    public bool IsActive { get; private set; }

    public void SetActive(bool value)
    {
        if (IsDestroyed || active == value) return;
        active = value;
        RefreshActive(value && (Parent?.IsActive ?? true));
    }

    /// <summary>Adds a component. <paramref name="setUp"/> runs before its creation hook sees it.</summary>
    public T Add<T>(Action<T>? setUp = null) where T : Component, new()
    {
        var component = new T();
        component.Attach(this);
        components.Add(component);
        setUp?.Invoke(component);
        if (IsActive) component.Wake();
        return component;
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found && !component.IsDestroyed) return found;
        return null;
    }

    /// <summary>The first one on this object or, depth first, below it.</summary>
    public T? GetBelow<T>(bool withInactive = false) where T : class
    {
        if (IsDestroyed || (!withInactive && !IsActive)) return null;
        if ((this as T ?? Get<T>()) is { } here) return here;
        foreach (var child in children)
            if (child.GetBelow<T>(withInactive) is { } found) return found;
        return null;
    }

    public T? GetAbove<T>() where T : class
    {
        for (var at = this; at is not null; at = at.Parent)
            if ((at as T ?? at.Get<T>()) is { } found) return found;
        return null;
    }

    public IReadOnlyList<T> GetAllBelow<T>(bool withInactive = false) where T : class
    {
        var found = new List<T>();
        Gather(found, withInactive);
        return found;
    }

    /// <summary>A descendant by name; direct children come first.</summary>
    public SceneObject? FindBelow(string name)
    {
        foreach (var child in children)
            if (child.Name == name) return child;
        foreach (var child in children)
            if (child.FindBelow(name) is { } found) return found;
        return null;
    }

    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            ChildrenChanged();
        }
    }

    public void MoveToFront() => SiblingIndex = int.MaxValue;

    /// <summary>Hangs the object elsewhere. It keeps its local place, or its place in the world.</summary>
    public void SetParent(SceneObject? parent, bool keepWorld = false)
    {
        if (IsDestroyed || ReferenceEquals(parent, Parent)) return;
        for (var at = parent; at is not null; at = at.Parent)
            if (ReferenceEquals(at, this)) throw new InvalidOperationException($"{Name} cannot hang below itself.");
        var (position, rotation) = (Position, Rotation);
        Siblings.Remove(this);
        ChildrenChanged();
        Parent = parent;
        scene = parent is null ? Game.Current.ActiveScene : null;
        Siblings.Add(this);
        MarkMoved();
        ChildrenChanged();
        if (keepWorld) (Position, Rotation) = (position, rotation);
        RefreshActive(active && (parent?.IsActive ?? true));
    }

    /// <summary>Moves a root object into another scene.</summary>
    public void MoveTo(Scene other)
    {
        SetParent(null);
        scene!.Roots.Remove(this);
        scene = other;
        other.Roots.Add(this);
    }

    /// <summary>Lets the object outlive its scene.</summary>
    public void Persist() => MoveTo(Game.Current.Persistent);

    /// <summary>
    /// Takes the object, its components and its children out of the game at once. Code of theirs that is running goes on to its end.
    /// </summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        Siblings.Remove(this);
        if (Parent is { IsDestroyed: false }) ChildrenChanged();
        RefreshActive(false);
        Bury();
    }

    public override string ToString() => Parent is null ? Name : $"{Parent}/{Name}";

    /// <summary>Called when this object was added to, moved in or removed from its parent's children.</summary>
    protected virtual void ChildrenChanged() { }

    /// <summary>Called when the object begins or ceases to live in the scene.</summary>
    protected virtual void ActiveChanged() { }

    protected virtual void OnBuried() { }

    internal void Forget(Component component) => components.Remove(component);

    internal void Gather<T>(List<T> into, bool withInactive) where T : class
    {
        if (IsDestroyed || (!withInactive && !IsActive)) return;
        if (this is T self) into.Add(self);
        foreach (var component in components)
            if (component is T found && !component.IsDestroyed) into.Add(found);
        foreach (var child in children) child.Gather(into, withInactive);
    }

    private List<SceneObject> Siblings => Parent is null ? scene!.Roots : Parent.children;

    private void RefreshActive(bool value)
    {
        if (IsActive == value) return;
        IsActive = value;
        ActiveChanged();
        for (var i = 0; i < components.Count && IsActive == value; i++)
        {
            if (value) components[i].Wake();
            else components[i].Sleep();
        }
        if (!value)
        {
            Game.Current.Routines.StopAll(this);
        }
        for (var i = 0; i < children.Count && IsActive == value; i++)
            children[i].RefreshActive(value && children[i].active);
    }

    private void Bury()
    {
        // One that is buried may take others with it: then the round begins anew.
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            component.Bury();
            if (i >= components.Count || components[i] != component) i = -1;
        }
        while (children.Count > 0)
        {
            var child = children[^1];
            children.RemoveAt(children.Count - 1);
            child.Bury();
        }
        IsDestroyed = true;
        IsActive = false;
        var game = Game.Current;
        game.Routines.StopAll(this);
        game.Tweens.Cancel(this);
        game.Dismiss(this);
        OnBuried();
    }
}
