// Where real people stand before the camera, nobody is painted behind them: the middle of the place, and its radius.
uniform vec4 taken;
vec3 orFloor(vec3 c, float away) { return mix(vec3(0.32, 0.27, 0.21), c, smoothstep(0.9, 1.0, away / max(taken.w, 0.01))); }
#ifdef EASY
// A small piece of the crowd is painted a few times in a second, and laid out all over the stands.
#define FINISHED
uniform sampler2D tile;
uniform float night;
vec4 paint() { return shaded(orFloor(texture(tile, uv / vec2(46.0, 10.0)).rgb, distance(worldAt, taken.xyz)) * (1.0 - 0.30 * night), 0.8); }
#else
#use people
uniform vec4 joyFrom;         // the way to where it began (x, z), and for how many seconds it has run round the ground
vec4 paint() {
    vec3 n = normalize(vec3(-normalize(worldAt.xz) * 0.8, 0.6)).xzy;
    float turn = acos(clamp(dot(normalize(worldAt.xz), joyFrom.xy), -1.0, 1.0));
    arrived = smoothstep(-0.25, 0.25, 0.35 + joyFrom.z * 2.6 - turn);
    return vec4(throughAir(shineFlat(orFloor(people(uv, tint.rgb), distance(worldAt, taken.xyz)), n) * (0.24 + 0.58 * openness) * (1.0 - 0.26 * night), 0.8), 1.0);
}
#endif
