// Boards made of lamps, on which pictures stand and words run. The texture coordinates count metres along them, and 0 to 1 upwards.
uniform sampler2D picture;
uniform float extent;         // metres that the picture takes
uniform float run;            // metres by which it has moved on
uniform float lit;            // 1 while they have something to shout
vec4 paint() {
    vec2 at = vec2((uv.x + run) / extent, 1.0 - uv.y);
    vec3 c = texture(picture, at).rgb;
#ifdef PLAIN
#define FINISHED
    return vec4(c, 1.0);
#else
    c *= c;
    // From near one sees the lamps.
    float size = fwidth(uv.x) * 30.0;
    vec2 lamp = fract(vec2(uv.x * 30.0, uv.y * 34.0)) - 0.5;
    c *= mix(0.62 + 0.75 * smoothstep(0.55, 0.15, length(lamp)), 1.0, smoothstep(0.15, 0.6, size));
    return vec4(throughAir(c * (0.80 + 0.35 * lit), 0.5), 1.0);
#endif
}
