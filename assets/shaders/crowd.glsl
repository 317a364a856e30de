#ifdef EASY
// A small piece of the crowd is painted a few times in a second, and laid out all over the stands.
#define FINISHED
uniform sampler2D tile;
uniform float night;
vec4 paint() { return shaded(texture(tile, uv / vec2(46.0, 10.0)).rgb * (1.0 - 0.30 * night), 0.8); }
#else
#use people
uniform vec4 joyFrom;         // the way to where it began (x, z), and for how many seconds it has run round the ground
vec4 paint() {
    vec3 n = normalize(vec3(-normalize(worldAt.xz) * 0.8, 0.6)).xzy;
    float turn = acos(clamp(dot(normalize(worldAt.xz), joyFrom.xy), -1.0, 1.0));
    arrived = smoothstep(-0.25, 0.25, 0.35 + joyFrom.z * 2.6 - turn);
    return vec4(throughAir(shineFlat(people(uv, tint.rgb), n) * (0.24 + 0.58 * openness) * (1.0 - 0.42 * night), 0.8), 1.0);
}
#endif
