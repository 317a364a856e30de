// Boards made of lamps, on which pictures stand and words run. The texture coordinates count metres along them, and 0 to 1 upwards.
uniform sampler2D picture;
uniform float extent;         // metres that the picture takes
uniform float run;            // metres by which it has moved on
uniform float lit;            // 1 while they have something to shout
uniform float shown;          // 0 while the lamps are out
uniform float ability;        // 1 while somebody's ability is at work
uniform float wave;           // how far its light has come
vec4 paint() {
    vec2 at = vec2((uv.x + run) / extent, 1.0 - uv.y);
    vec3 c = texture(picture, at).rgb * mix(0.12, 1.0, shown);
    float bright = 0.5 + 0.5 * sin(uv.x * 0.9 + uv.y * 2.5 + wave);
    c = mix(c, vec3(0.66, 0.34, 1.0), ability * (0.2 + 0.6 * bright * bright));
#ifdef PLAIN
#define FINISHED
    return vec4(mix(c, hazeSeen, mist * 0.5), Written);
#else
    c *= c;
    // From near one sees the lamps.
    float size = fwidth(uv.x) * 30.0;
    vec2 lamp = fract(vec2(uv.x * 30.0, uv.y * 34.0)) - 0.5;
    c *= mix(0.62 + 0.75 * smoothstep(0.55, 0.15, length(lamp)), 1.0, smoothstep(0.15, 0.6, size));
    return vec4(throughAir(c * (0.80 + 0.35 * lit), 0.5), 1.0);
#endif
}
