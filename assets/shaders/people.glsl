// Spectators in their rows. The texture coordinates count seats along a row and rows upwards. Each is one of a few people in one of their
// poses, hides a part of those behind him, and gets up when the wave comes round or when his side has something to cheer.
uniform sampler2D folk;       // twelve beside each other: five of ours, four guests, three of nobody's; below them the same in other poses
uniform float joy;            // 0 sits and watches, 1 jumps
uniform float joySide;        // whose: 1 the player's, -1 the guests', 0 everybody's
uniform float calm;           // 1 while a ball is in the air before them
uniform float song;           // blocks that sing and clap between the balls
uniform float night;          // their telephones shine
uniform float blur;           // 1 while the eye rests on somebody close by: those behind him are out of focus
float arrived = 1.0;          // how far the joy has run round the ground to here
float fine = 1.4;             // which of the smaller pictures of them is looked at

const vec3 ours = vec3(0.035, 0.20, 0.78), guests = vec3(0.74, 0.05, 0.045);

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

// Lays the person of one seat over what is behind him. Each looks between two of those before him; rows one behind the other would be a pattern.
void seat(inout vec3 c, float row, vec2 uv) {
    float aside = 0.5 * mod(row, 2.0), x = uv.x + aside;
    vec2 id = vec2(floor(x), row), p = vec2(fract(x) - 0.5, uv.y - row);
    if (aside > 0.0 && mod(id.x, 23.0) < 2.0) return;
    float h = chance(id), k = fract(h * 57.0), m = fract(h * 311.0), g = fract(h * 1327.0);
    if (g < 0.05) return;
    float side = sideOf(id), wave = fract(seconds * 0.045 - id.x * 0.0017);
    float cheers = joy * arrived * (side * joySide < -0.5 ? 0.08 : side == 0.0 ? 0.7 : 1.0);
    float sings = song * step(0.72, chance(vec2(floor(id.x / 23.0), floor(seconds / 9.0)))) * abs(side) * (1.0 - joy);
    float up = max(max(cheers * (0.55 + 0.45 * m), sings * 0.5), smoothstep(0.05, 0.0, abs(wave - 0.5)) * (1.0 - calm));
    // Songs have one beat for all of the block.
    float beat = abs(sin(seconds * (sings > 0.1 ? 4.0 : 7.0) + (sings > 0.1 ? 0.0 : h * 30.0)));
    p.y -= 0.02 * sin(h * 40.0 + seconds * (1.5 + 2.0 * m)) + up * (0.06 + 0.10 * beat) - 0.30 * (1.0 - min(up * 2.0, 1.0));
    p.x += 0.16 * (k - 0.5) + 0.03 * sin(h * 90.0 + seconds * (0.7 + m)) + 0.07 * sings * sin(seconds * 2.0);
    // Big ones and small ones.
    p *= 0.84 + 0.22 * g;
    // Most come in their side's colours.
    float who = side == 0.0 || k < 0.12 ? 8.0 + floor(g * 3.99) : side > 0.0 ? mod(floor(k * 37.0), 5.0) : 5.0 + mod(floor(k * 37.0), 4.0);
    float pose = up < 0.15 ? floor(m * 2.0) : up < 0.45 ? 1.0 + floor(beat * 1.99) : 3.0 + mod(floor(seconds * (3.0 + m) + h * 30.0), 3.0);
    vec2 at = vec2(p.x * 0.71 + 0.5, 1.0 - p.y * 0.44);
    if (at.y < 0.0 || at.y > 1.0) return;
    vec4 seen = textureLod(folk, (vec2(who, pose) + at) / vec2(12.0, 6.0), fine);
    vec3 colour = seen.rgb / max(seen.a, 0.02);
    // No two of them are quite the same.
    c = mix(c, colour * colour * (0.80 + 0.35 * fract(h * 611.0)) * (vec3(0.94) + 0.12 * vec3(k, m, g)), seen.a);
#ifndef EASY
    // Now and then somebody takes a picture; by night many hold up a light.
    float flash = fract(seconds * 0.11 + h * 61.0) < 0.0016 * (1.0 + 5.0 * joy) && m > 0.5 ? 1.6 : 0.0;
    float held = night * step(0.93, fract(h * 733.0)) * (0.75 + 0.25 * sin(seconds * 1.3 + h * 70.0));
    float near = length(p - vec2(0.1, 0.75));
    c = mix(c, vec3(1.0, 1.0, 1.08) * max(flash, 7.0 * held), max(smoothstep(0.42, 0.1, near) * step(0.1, flash), smoothstep(0.20, 0.06, near) * held));
#endif
}

vec3 people(vec2 uv, vec3 seats) {
#ifndef EASY
    fine = clamp(log2(max(fwidth(uv.x) * 57.0, fwidth(uv.y) * 70.0)) + 2.0 * blur, 0.0, 4.0);
#endif
    vec2 at = floor(uv), p = vec2(fract(uv.x) - 0.5, fract(uv.y));
    vec3 c = seats * (p.y < 0.16 ? 0.22 : 0.42);
    if (mod(at.x, 23.0) < 1.0) c = vec3(0.50, 0.43, 0.34) * (p.y < 0.5 ? 0.72 : 1.0);   // steps between the blocks
    else {
        seat(c, at.y, uv);
        if (mod(at.y, 40.0) > 0.5) seat(c, at.y - 1.0, uv);
    }
#ifdef EASY
    return mix(c, vec3(dot(c, vec3(0.3, 0.55, 0.15))) * 0.6 + seats * 0.1, 0.10 + 0.28 * max(calm, blur)) * 0.88;
#else
    // The smaller a seat is on the screen, the calmer: from afar one sees a block, not confetti. Calmer still behind a flying ball.
    float small = smoothstep(0.05, 0.24, fwidth(uv.x)), side = sideOf(at);
    vec3 block = (side == 0.0 ? vec3(0.30, 0.25, 0.20) : mix(side > 0.0 ? ours : guests, vec3(0.25, 0.2, 0.16), 0.35)) * 0.62 + seats * 0.06;
    vec3 quiet = mix(vec3(dot(c, vec3(0.3, 0.55, 0.15))), c, 0.80) * 0.62 + block * 0.30;
    c = mix(c, quiet, clamp(0.55 * small + 0.6 * max(calm, blur), 0.0, 1.0));
    return mix(c, block, 0.85 * smoothstep(0.28, 1.1, fwidth(uv.x)) + 0.35 * calm * small);
#endif
}
