// What figures are made of and wear, told by where a point is while they stand still: x across, y up, z to the front, in metres.
#use weave
uniform float soil;           // on the knees and the front of those who have dived

const int Shirt = 1, Trousers = 2, Skin = 3, Pads = 4, Wood = 5, Lamps = 6, Hair = 7, Curls = 8, Eyes = 9, Windows = 10;

// Turns a surface as if it were higher here and lower there.
vec3 bumped(vec3 n, float height) {
    vec3 px = dFdx(worldAt), py = dFdy(worldAt), a = cross(py, n), b = cross(n, px);
    float size = dot(px, a);
    return normalize(abs(size) * n - sign(size) * (dFdx(height) * a + dFdy(height) * b));
}

// The folds are in the form itself; this is what the cloth does between them.
float rumpled(vec3 p) { return smoothNoise(vec2(p.x * 17.0 + p.z * 13.0, p.y * 7.0 + p.x * 5.0)); }

// Seams are pulled in a little, with a row of stitches at each side; hems have one. Cloth brings along how far both are.
float stitched(float size) {
    if (uv.y <= 0.0) return 0.0;
    float seam = abs(uv.x), thread = 0.0011 + size, dashes = step(0.42, fract((rest.y + rest.z * 0.9 + abs(rest.x)) * 105.0));
    float rows = smoothstep(thread, 0.0, abs(seam - 0.0065)) + smoothstep(thread, 0.0, abs(uv.y - 0.0120));
    return 0.75 * smoothstep(0.0016 + size, 0.0, seam) + 0.45 * rows * dashes;
}

// Walls of lamps: each row of boards is lit from above, a gleam wanders over it, and from near one sees the lamps.
float lamps(vec3 at) {
    vec2 p = vec2(at.x + at.z, at.y);
    float row = fract(p.y / 4.6), gleam = smoothstep(0.94, 1.0, sin(p.x * 0.11 - p.y * 0.16 + seconds * 0.35));
    float size = fwidth(p.x + p.y) * 9.0;
    vec2 lamp = fract(p * 9.0) - 0.5;
    return (0.74 + 0.26 * row + 0.10 * gleam) * mix(0.80 + 0.34 * smoothstep(0.52, 0.18, length(lamp)), 1.0, smoothstep(0.12, 0.5, size));
}

// Behind some windows somebody is at home by night, each in a light of his own.
float homes(vec3 at) {
    vec3 cell = floor(at * vec3(0.41, 0.30, 0.41));
    float who = scatter(vec2(cell.x + cell.z * 17.0, cell.y));
    return who < 0.35 ? 0.10 : 0.45 + 0.55 * fract(who * 9.0);
}

// A place on the head, seen from its middle: across, up, and to the front.
vec3 onHead() { return vec3(rest.x * 0.82, uv.y, uv.x); }

float spot(vec2 p, vec2 size) { p /= size; return exp(-dot(p, p)); }

// Blood is near where the face is warm: cheeks, nose, ears.
vec3 warmed(vec3 colour) {
    vec3 p = onHead();
    if (p.y < -0.25) return colour;
    float side = abs(p.x), front = smoothstep(0.02, 0.09, p.z);
    float warm = front * (0.85 * spot(vec2(side - 0.090, p.y + 0.046), vec2(0.034, 0.028)) + 0.75 * spot(vec2(p.x, p.y + 0.038), vec2(0.024, 0.020)))
        + 0.7 * smoothstep(0.148, 0.172, side) * spot(vec2(p.y + 0.02, p.z + 0.01), vec2(0.05));
    float tired = front * spot(vec2(side - 0.062, p.y - 0.010), vec2(0.044, 0.046));
    return colour * mix(vec3(1.0), vec3(1.02, 0.66, 0.60), 0.62 * warm) * mix(vec3(1.0), vec3(0.82, 0.70, 0.72), 0.22 * tired);
}

// Hair falls from the crown. How bright a strand is tells also how high it lies. From afar only the thick ones are left.
float strands(vec3 p, out float thick) {
    float turn = atan(p.x, p.z + 0.03), down = length(vec3(p.x, p.y - 0.17, p.z + 0.03)), size = fwidth(turn);
    thick = mix(0.5, smoothNoise(vec2(turn * 26.0, down * 9.0)), smoothstep(0.035, 0.010, size));
    return thick * 0.6 + 0.4 * mix(0.5, smoothNoise(vec2(turn * 70.0, down * 14.0 + 3.0)), smoothstep(0.012, 0.004, size));
}

// Curls wind through the hair, alike from all sides.
float curls(vec3 p) {
    p = p * 230.0 + 1.6 * sin(p.yzx * 97.0);
    return 0.5 + 0.38 * dot(sin(p), cos(p.yzx));
}

// Light runs along hair as a band across it.
vec3 sheen(vec3 colour, vec3 n, float strand) {
    vec3 v = normalize(eye - worldAt), way = normalize(vec3(0.0, -1.0, 0.0) + n * (n.y + (strand - 0.5) * 0.5));
    float along = dot(way, normalize(sunFrom + v)), band = pow(max(0.0, 1.0 - along * along), 42.0);
    return (colour * 1.1 + 0.035) * band * sunLight * openness * smoothstep(-0.1, 0.4, dot(n, sunFrom)) * (0.4 + strand);
}

// Seen only from near.
float threads(float dense) { return sin(rest.y * dense) * sin((rest.x + rest.z) * dense) * smoothstep(1.8, 0.72, fwidth(rest.y) * dense); }

void wear(inout vec3 colour, inout vec3 n, inout float gloss) {
    float close = smoothstep(0.030, 0.004, fwidth(rest.y));
    if (matter == Shirt || matter == Trousers) {
        n = bumped(n, rumpled(rest) * 0.005 * close);
        if (matter == Shirt) {
            colour = mix(colour, weave.rgb, secondColour());
            // The side's own cloth: arrows in two shades that fade out towards the chest, and a darker hem.
            float arrows = smoothstep(0.46, 0.54, abs(fract((rest.y - abs(rest.x) * 0.55) * 13.0) - 0.5) * 2.0);
            colour *= 1.0 - 0.20 * arrows * smoothstep(1.16, 0.84, rest.y);
            vec4 ink = print();
            colour = colour * (1.0 - ink.a) + ink.rgb * ink.rgb / max(ink.a, 0.01);
        }
        float size = fwidth(rest.y) + fwidth(rest.x);
        if (size < 0.004) colour *= 1.0 - 0.55 * stitched(size * 0.5) * smoothstep(0.004, 0.0018, size);
        colour *= 1.0 + 0.05 * threads(900.0);
        float knees = smoothstep(0.16, 0.0, abs(rest.y - 0.44)) * step(0.0, rest.z) + 0.7 * smoothstep(0.30, 0.0, abs(rest.y - 0.92)) * smoothstep(0.02, 0.12, rest.z);
        float dirt = soil * knees * smoothstep(0.25, 0.75, smoothNoise(rest.xy * 24.0) * 0.6 + smoothNoise(rest.xy * 60.0) * 0.4 + knees * 0.25);
        colour = mix(colour, vec3(0.20, 0.17, 0.05), 0.75 * dirt);
    } else if (matter == Skin) {
        colour = warmed(colour);
    } else if (matter == Hair) {
        float thick, strand = strands(onHead(), thick);
        n = bumped(n, thick * 0.005 * close);
        colour *= mix(1.0, 0.55 + 0.85 * strand, 0.85 * close);
    } else if (matter == Curls) {
        float curl = curls(onHead());
        close = smoothstep(0.014, 0.004, fwidth(rest.y));
        n = bumped(n, curl * 0.008 * close);
        colour *= mix(1.0, 0.62 + 0.72 * curl, close);
    } else if (matter == Pads) {
        colour *= 1.0 + 0.07 * threads(620.0);
    } else if (matter == Wood) {
        float grain = smoothNoise(vec2(rest.x * 110.0 + 0.6 * sin(rest.y * 9.0), rest.y * 3.0));
        colour *= 0.88 + 0.20 * grain;
    }
}

// The sun shines through thin edges: ears and noses glow.
vec3 thinSkin(vec3 colour, vec3 n) {
    vec3 v = normalize(eye - worldAt);
    float thin = pow(1.0 - clamp(dot(n, v), 0.0, 1.0), 2.0) * clamp(0.5 - 0.5 * dot(v, sunFrom), 0.0, 1.0);
    return colour * sunLight * openness * vec3(0.55, 0.16, 0.06) * thin;
}
