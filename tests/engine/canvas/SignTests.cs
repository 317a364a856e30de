/*
 * Checks what is handed to shaders: the numbers of the cells in which a sign spells its text, and
 * a property that writes its value only after a change. Both are tested without a graphics device,
 * through a plain array and a callback.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class SignTests
{
    /// <summary>
    /// The number of a blank cell. Letters count from '!', so 'A' is 65 - 33 = 32.
    /// </summary>
    private const float Empty = 63;

    /// <summary>
    /// Text beyond 25 letters is cut. Two centred letters start at (25 - 2) / 2 = 11, rounded down.
    /// A character that the sign cannot show leaves a blank and keeps its place.
    /// </summary>
    [Theory]
    [InlineData("ab", true, 11, "AB")]
    [InlineData("ab", false, 0, "AB")]
    [InlineData("Thirty letters are more than it has", true, 0, "THIRTY LETTERS ARE MORE T")]
    [InlineData("", true, 0, "")]
    [InlineData("é~a", false, 0, "  A")]
    public void A_sign_spells_its_text_in_capitals_and_leaves_the_rest_empty(string text, bool isCentred, int from, string seen)
    {
        var cells = new float[TextMeshElite.Cells];
        TextMeshElite.Spell(text, isCentred, cells);
        for (var i = 0; i < cells.Length; i++)
        {
            var letter = i >= from && i < from + seen.Length ? seen[i - from] : ' ';
            Assert.Equal(letter == ' ' ? Empty : letter - '!', cells[i]);
        }
    }

    [Fact]
    public void A_shader_gets_a_value_only_when_it_has_changed()
    {
        var written = new List<float>();
        var held = 0f;
        var value = new ShaderProperty<float>("_Glow", (_, isWritten, now) =>
        {
            if (isWritten) written.Add(held = now);
            return held;
        }, 0.5f);
        // The default does not count as a change, so nothing is written yet.
        Assert.False(value.ApplyToShader(ignoreDirty: false));
        value.Value = 2;
        Assert.True(value.ApplyToShader(ignoreDirty: false));
        Assert.False(value.ApplyToShader(ignoreDirty: false));
        value.ResetToDefault();
        Assert.True(value.ApplyToShader(ignoreDirty: false));
        Assert.Equal([2, 0.5f], written);
        value.Value = 3;
        // Unlike ResetToDefault, Reset leaves nothing to write: the 3 is dropped before any shader
        // has seen it.
        value.Reset();
        Assert.Equal(0.5f, value.Value);
        Assert.False(value.IsDirty);
    }
}
