using Quorvale.Engine;

namespace Quorvale;

/// <summary>Sort and filter menus: the chosen entry is black, bold and larger, the others are grey, and some carry a check mark.</summary>
public sealed class DropDownHelper(SceneObject? parent) : DropDown(parent, "sort")
{
    public readonly record struct SortingOptionHelper(string option, bool showCheckMark = false);

    public List<SortingOptionHelper> sortingOptionHelpers { get; } = [];

    public void InitDropdownState()
    {
        Options.Clear();
        foreach (var each in sortingOptionHelpers) Options.Add(Plain(each));
        UpdateDropdownItems(0);
    }

    public void UpdateDropdownItems(int dropdownValue)
    {
        for (var i = 0; i < sortingOptionHelpers.Count; i++)
        {
            var each = sortingOptionHelpers[i];
            Options[i] = i == dropdownValue ? new Option($"<b><color=#000000>{each.option}", each.showCheckMark ? "check" : "") : Plain(each);
        }
        RefreshShownValue();
    }

    private static Option Plain(SortingOptionHelper each) => new($"<color=#6F6F6F><size=82%>{each.option}", each.showCheckMark ? "check" : "");
}
