// Spectators in their rows. The texture coordinates count seats along a row and rows upwards. Everybody has a shirt, a head and
// arms of his own, hides a part of those behind him, and gets up when the wave comes round or when his side has something to cheer.
uniform float joy;            // 0 sits and watches, 1 jumps
uniform float joySide;        // whose: 1 the player's, -1 the guests', 0 everybody's
uniform float calm;           // 1 while a ball is in the air before them
uniform float song;           // blocks that sing and clap between the balls
uniform float night;          // their telephones shine
uniform float blur;           // 1 while the eye rests on somebody close by: those behind him are out of focus
float arrived = 1.0;          // how far the joy has run round the ground to here

const vec3 ours = vec3(0.035, 0.20, 0.78), guests = vec3(0.74, 0.05, 0.045);

float inside(float away) { return clamp(0.5 - away / (fwidth(away) + 1e-4 + 0.42 * blur), 0.0, 1.0); }

float chance(vec2 of) { return fract(sin(dot(of, vec2(127.1, 311.7))) * 43758.5453); }

// Whole blocks hold with one side: 1 ours, -1 the guests', 0 nobody's. The upper tier sits the other way round.
float sideOf(vec2 id) {
#ifdef EASY
    // The one piece that is repeated shows a block of each side.
    return id.x < 23.0 ? 1.0 : -1.0;
#endif
    float block = mod(floor(id.x / 23.0) + 3.0 * floor(id.y / 40.0), 7.0);
    return block < 3.0 ? 1.0 : block < 4.0 || block > 5.5 ? 0.0 : -1.0;
}

// Lays the person of one seat over what is behind him; p runs from -0.5 to 0.5 across the seat and from 0 upwards.
void seat(inout vec3 c, vec2 id, vec2 p) {
    float h = chance(id), k = fract(h * 57.0), m = fract(h * 311.0), g = fract(h * 1327.0);
    if (g < 0.05) return;
    float side = sideOf(id), wave = fract(seconds * 0.045 - id.x * 0.0017);
    float cheers = joy * arrived * (side * joySide < -0.5 ? 0.08 : side == 0.0 ? 0.7 : 1.0);
    float sings = song * step(0.72, chance(vec2(floor(id.x / 23.0), floor(seconds / 9.0)))) * abs(side) * (1.0 - joy);
    float up = max(max(cheers * (0.55 + 0.45 * m), sings * 0.5), smoothstep(0.05, 0.0, abs(wave - 0.5)) * (1.0 - calm));
    // Songs have one beat for all of the block.
    float beat = abs(sin(seconds * (sings > 0.1 ? 4.0 : 7.0) + (sings > 0.1 ? 0.0 : h * 30.0)));
    p.y -= 0.03 * sin(h * 40.0 + seconds * (1.5 + 2.0 * m)) + up * (0.12 + 0.12 * beat);
    p.x += 0.03 * sin(h * 90.0 + seconds * (0.7 + m)) + 0.07 * sings * sin(seconds * 2.0);
    vec3 shirt = k < 0.26 ? vec3(0.05, 0.22, 0.62) : k < 0.44 ? vec3(0.90, 0.56, 0.07) : k < 0.60 ? vec3(0.66, 0.08, 0.06) : k < 0.86 ? vec3(0.84, 0.80, 0.73)
        : k < 0.94 ? vec3(0.06, 0.36, 0.18) : vec3(0.72, 0.27, 0.36);
    vec3 own = side > 0.0 ? ours : guests;
    if (side != 0.0 && fract(k * 17.0) < 0.80) shirt = fract(k * 41.0) < 0.14 ? vec3(0.86, 0.84, 0.80) : own * (0.70 + 0.55 * g);
    vec3 skin = m < 0.34 ? vec3(0.80, 0.49, 0.31) : m < 0.7 ? vec3(0.47, 0.23, 0.11) : vec3(0.19, 0.08, 0.04);
    if (up > 0.3) {
        float top = 1.22 + 0.1 * sin(seconds * 9.0 + h * 50.0), arm = abs(abs(p.x) - 0.34 - (p.y - 0.5) * 0.12) - 0.07;
        c = mix(c, skin, inside(max(arm, max(0.45 - p.y, p.y - top))));
        // Some hold a scarf between their hands.
        if (side != 0.0 && m > 0.62) {
            vec3 cloth = fract(p.x * 4.0) < 0.5 ? own * 1.15 : side > 0.0 ? vec3(1.0, 0.68, 0.06) : vec3(0.92);
            c = mix(c, cloth, inside(max(abs(p.x) - 0.47, abs(p.y - top - 0.03 * sin(p.x * 9.0 + seconds * 8.0)) - 0.085)));
        }
    }
    c = mix(c, shirt, inside(length(max(abs(p - vec2(0.0, 0.2)) - vec2(0.2, 0.22), 0.0)) - 0.2));
    vec2 head = (p - vec2(0.0, 0.84)) / vec2(0.25, 0.29);
    vec3 hair = g < 0.42 ? shirt * 0.8 : vec3(0.05, 0.03, 0.02);
    c = mix(c, head.y > 0.25 + 0.3 * head.x * head.x ? hair : skin, inside((length(head) - 1.0) * 0.27));
#ifndef EASY
    // From near enough they have faces: two eyes, and a mouth that opens when they cheer.
    float face = (1.0 - blur) * smoothstep(0.085, 0.045, fwidth(p.x)) * inside((length(head) - 1.0) * 0.27);
    if (face > 0.0) {
        vec2 eyes = (vec2(abs(head.x), head.y) - vec2(0.40, -0.02)) / vec2(0.15, 0.21), mouth = (head - vec2(0.0, -0.50)) / vec2(0.30, 0.07 + 0.16 * up);
        c = mix(c, vec3(0.02, 0.012, 0.012), face * 0.9 * inside((length(eyes) - 1.0) * 0.04));
        c = mix(c, vec3(0.24, 0.03, 0.03), face * 0.8 * inside((length(mouth) - 1.0) * 0.05));
    }
    // Now and then somebody takes a picture; by night many hold up a light.
    float flash = fract(seconds * 0.11 + h * 61.0) < 0.0016 * (1.0 + 5.0 * joy) && m > 0.5 ? 1.6 : 0.0;
    float held = night * step(0.93, fract(h * 733.0)) * (0.75 + 0.25 * sin(seconds * 1.3 + h * 70.0));
    float near = length(p - vec2(0.1, 0.75));
    c = mix(c, vec3(1.0, 1.0, 1.08) * max(flash, 7.0 * held), max(smoothstep(0.42, 0.1, near) * step(0.1, flash), smoothstep(0.20, 0.06, near) * held));
#endif
}

vec3 people(vec2 uv, vec3 seats) {
    vec2 at = floor(uv), p = vec2(fract(uv.x) - 0.5, fract(uv.y));
    vec3 c = seats * (p.y < 0.16 ? 0.4 : 0.7);
    if (mod(at.x, 23.0) < 1.0) c = vec3(0.50, 0.43, 0.34) * (p.y < 0.5 ? 0.72 : 1.0);   // steps between the blocks
    else {
        seat(c, at, p);
        if (p.y < 0.42 && mod(at.y, 40.0) > 0.5) seat(c, at - vec2(0.0, 1.0), p + vec2(0.0, 1.0));
    }
#ifdef EASY
    return mix(c, vec3(dot(c, vec3(0.3, 0.55, 0.15))) * 0.6 + seats * 0.1, 0.30 + 0.40 * max(calm, blur));
#else
    // The smaller a seat is on the screen, the calmer: from afar one sees a block, not confetti. Calmer still behind a flying ball.
    float small = smoothstep(0.05, 0.24, fwidth(uv.x)), side = sideOf(at);
    vec3 block = (side == 0.0 ? vec3(0.30, 0.25, 0.20) : mix(side > 0.0 ? ours : guests, vec3(0.25, 0.2, 0.16), 0.35)) * 0.62 + seats * 0.06;
    vec3 quiet = mix(vec3(dot(c, vec3(0.3, 0.55, 0.15))), c, 0.80) * 0.62 + block * 0.30;
    c = mix(c, quiet, clamp(0.55 * small + 0.6 * max(calm, blur), 0.0, 1.0));
    return mix(c, block, 0.85 * smoothstep(0.28, 1.1, fwidth(uv.x)) + 0.35 * calm * small);
#endif
}
