// The pattern of a shirt, and what is printed on it.
in vec3 rest;                 // where a point is while the figure stands still
#ifdef ONLY
const int matter = ONLY;
#else
flat in int matter;
#endif
uniform vec4 weave;           // the shirt's second colour, and which pattern it makes
#ifdef EASY
#use noise
#endif

// Where the second colour of a shirt is, from 0 to 1.
float woven(vec3 p, int pattern) {
    float soft = fwidth(p.x + p.y) * 1.5;
    if (pattern == 1) return smoothstep(-soft, soft, abs(fract(p.y * 6.5) - 0.5) - 0.26);                                       // hoops
    if (pattern == 2) return smoothstep(soft * 26.0, 0.0, abs(fract((p.x + p.z * 0.4) * 22.0) - 0.5) - 0.10);                   // pinstripes
    if (pattern == 3) return smoothstep(soft, -soft, abs(p.x * 0.85 + p.y - 1.12) - 0.055);                                     // a sash
    if (pattern == 4) return smoothstep(-soft, soft, 0.91 + 0.16 * smoothNoise(vec2(p.x * 17.0 + p.z * 11.0, 3.0)) + 0.05 * smoothNoise(vec2(p.x * 41.0, p.y * 9.0)) - p.y);   // flames from the hem
    if (pattern == 5) return smoothstep(soft * 8.0, -soft * 8.0, abs(fract(p.x * 6.0) - 0.5) + abs(fract(p.y * 4.4) - 0.5) - 0.36);   // diamonds
    if (pattern == 6) return smoothstep(-0.03, 0.03, smoothNoise(p.xy * vec2(17.0, 14.0) + p.z * 9.0) - 0.58);                           // patches
    return smoothstep(soft * 9.0, -soft * 9.0, length(vec2(fract(p.x * 8.0 + 0.5 * floor(mod(p.y * 8.0, 2.0))), fract(p.y * 8.0)) - 0.5) - 0.24);   // dots
}

// Behind name and number the cloth stays plain.
float plainBack(vec3 p) { return step(p.z, 0.0) * smoothstep(0.020, 0.0, max(abs(p.x) - 0.125, abs(p.y - 1.085) - 0.125)); }

float secondColour() { return matter == 1 && weave.w > 0.5 ? 0.92 * woven(rest, int(weave.w + 0.5)) * (1.0 - plainBack(rest)) : 0.0; }

uniform sampler2D prints;     // what the chest shows is on its left half, the back on its right one
uniform vec3 printed;         // half the width of that part, where it begins above the ground, and how high it is; 0 where nothing is printed

bool isPrinted = false;       // whether something is to be read here

// A colour of the screen, and how much of it covers the cloth.
vec4 print() {
    bool isBack = rest.z < 0.0;
    vec2 at = vec2((isBack ? rest.x : -rest.x) / max(printed.x, 0.01) * 0.5 + 0.5, (printed.y + printed.z - rest.y) / max(printed.z, 0.01));
    vec2 off = abs(at - 0.5);
    // A little sharper than a smooth look would be: it is to be read.
    vec4 c = texture(prints, vec2(at.x * 0.5 + (isBack ? 0.5 : 0.0), at.y), -0.5);
    isPrinted = matter == 1 && printed.x > 0.0 && max(off.x, off.y) < 0.5;
    return isPrinted ? c : vec4(0.0);
}
