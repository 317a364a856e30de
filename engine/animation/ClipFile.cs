/*
 * Builds a Model from one file: four bytes give the length of a JSON header, and after the header
 * come raw numbers, clip by clip in header order. Only the header tells how long each block is, so
 * the running offset must grow by exactly what was read.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Quorvale.Engine;

/// <summary>
/// Reads .clips files: bones and clips without a surface, made by art/figures/bake.py, which tells how they are laid out. Hundreds
/// of clips are there in a few milliseconds.
/// </summary>
internal static class ClipFile
{
    private static readonly JsonSerializerOptions Names = new(JsonSerializerDefaults.Web);

    public static Model Read(string path)
    {
        var file = File.ReadAllBytes(path);
        var length = BitConverter.ToInt32(file);
        var header = JsonSerializer.Deserialize<Header>(file.AsSpan(4, length), Names) ?? throw new InvalidDataException($"{path} has no header.");
        var skeleton = new Skeleton([.. header.Bones.Select(static bone => new Bone(bone.Name, bone.Parent,
            new BonePose(new Vector3(bone.At), new Quaternion(bone.Turn[0], bone.Turn[1], bone.Turn[2], bone.Turn[3])), Matrix4x4.Identity))]);
        var at = 4 + length;
        var clips = new List<Clip>();
        foreach (var clip in header.Clips)
        {
            // Turns lie frame by frame, all bones of a frame together, as Clip.Sample indexes
            // them. Each takes four shorts, so 30 frames of 20 bones make 600 turns in 4800 bytes;
            // a short of 32767 becomes 1.
            var turns = new Quaternion[clip.Frames * header.Bones.Length];
            var numbers = MemoryMarshal.Cast<byte, short>(file.AsSpan(at, turns.Length * 8));
            for (var i = 0; i < turns.Length; i++)
                turns[i] = new Quaternion(numbers[i * 4], numbers[i * 4 + 1], numbers[i * 4 + 2], numbers[i * 4 + 3]) * (1f / short.MaxValue);
            at += turns.Length * 8;
            // A bone not listed in Travel stays null, and Clip.Sample then takes the rest position
            // of the figure that plays.
            var places = new Vector3[]?[header.Bones.Length];
            foreach (var bone in clip.Travel)
            {
                places[bone] = MemoryMarshal.Cast<byte, Vector3>(file.AsSpan(at, clip.Frames * 12)).ToArray();
                at += clip.Frames * 12;
            }
            clips.Add(new Clip(clip.Name, skeleton, clip.Seconds, clip.Frames, turns, places, clip.Notes));
        }
        return new Model(Path.GetFileNameWithoutExtension(path), skeleton, clips, [], static () => []);
    }

    /// <summary>
    /// The JSON fields are matched to these parameter names, so renaming one loses its value.
    /// </summary>
    private sealed record Header(BoneEntry[] Bones, ClipEntry[] Clips);
    private sealed record BoneEntry(string Name, int Parent, float[] At, float[] Turn);
    private sealed record ClipEntry(string Name, float Seconds, int Frames, int[] Travel, Dictionary<string, float> Notes);
}
