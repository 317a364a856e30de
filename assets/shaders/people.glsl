// Spectators in their rows. The texture coordinates count seats along a row and rows upwards. Everybody has a shirt, a head and
// arms of his own, hides a part of those behind him, and gets up when the wave comes round or when the ground cheers.
uniform float joy;            // 0 sits and watches, 1 jumps

float inside(float away) { return clamp(0.5 - away / (fwidth(away) + 1e-4), 0.0, 1.0); }

// Lays the person of one seat over what is behind him; p runs from -0.5 to 0.5 across the seat and from 0 upwards.
void seat(inout vec3 c, vec2 id, vec2 p) {
    float h = fract(sin(dot(id, vec2(127.1, 311.7))) * 43758.5453), k = fract(h * 57.0), m = fract(h * 311.0), g = fract(h * 1327.0);
    if (g < 0.07) return;
    float wave = fract(seconds * 0.045 - id.x * 0.0017);
    float up = max(joy * (0.55 + 0.45 * m), smoothstep(0.05, 0.0, abs(wave - 0.5)));
    p.y -= 0.03 * sin(h * 40.0 + seconds * (1.5 + 2.0 * m)) + up * (0.12 + 0.12 * abs(sin(seconds * 7.0 + h * 30.0)));
    p.x += 0.03 * sin(h * 90.0 + seconds * (0.7 + m));
    vec3 shirt = k < 0.30 ? vec3(0.03, 0.22, 0.80) : k < 0.48 ? vec3(1.0, 0.62, 0.04) : k < 0.66 ? vec3(0.80, 0.06, 0.045) : k < 0.84 ? vec3(0.93, 0.90, 0.84)
        : k < 0.92 ? vec3(0.04, 0.42, 0.18) : vec3(0.90, 0.30, 0.42);
    vec3 skin = m < 0.34 ? vec3(0.90, 0.55, 0.34) : m < 0.7 ? vec3(0.52, 0.25, 0.11) : vec3(0.20, 0.08, 0.035);
#ifndef PLAIN
    if (up > 0.3) {
        float arm = abs(abs(p.x) - 0.34 - (p.y - 0.5) * 0.12) - 0.07;
        c = mix(c, skin, inside(max(arm, max(0.45 - p.y, p.y - 1.22 - 0.1 * sin(seconds * 9.0 + h * 50.0)))));
    }
#endif
    c = mix(c, shirt, inside(length(max(abs(p - vec2(0.0, 0.2)) - vec2(0.2, 0.22), 0.0)) - 0.2));
    vec2 head = (p - vec2(0.0, 0.84)) / vec2(0.25, 0.29);
    vec3 hair = g < 0.42 ? shirt * 0.8 : vec3(0.05, 0.03, 0.02);
    c = mix(c, head.y > 0.25 + 0.3 * head.x * head.x ? hair : skin, inside((length(head) - 1.0) * 0.27));
#ifndef EASY
    // Now and then somebody takes a picture.
    if (fract(seconds * 0.11 + h * 61.0) < 0.0016 * (1.0 + 5.0 * joy) && m > 0.5) c = mix(vec3(1.6), c, smoothstep(0.1, 0.42, length(p - vec2(0.1, 0.75))));
#endif
}

vec3 people(vec2 uv, vec3 seats) {
    vec2 at = floor(uv), p = vec2(fract(uv.x) - 0.5, fract(uv.y));
    vec3 c = seats * (p.y < 0.16 ? 0.4 : 0.7);
    if (mod(at.x, 23.0) < 1.0) return vec3(0.66, 0.55, 0.40) * (p.y < 0.5 ? 0.72 : 1.0);   // steps between the blocks
    seat(c, at, p);
    if (p.y < 0.42 && mod(at.y, 40.0) > 0.5) seat(c, at - vec2(0.0, 1.0), p + vec2(0.0, 1.0));
    return c;
}
