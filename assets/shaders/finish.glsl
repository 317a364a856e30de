// Stands after every shader that paints a surface: turns light into a colour of the screen.

// What is bright keeps its colour and never quite reaches white: only what shines by itself does.
vec3 seenAs(vec3 light) {
    const float knee = 0.60, most = 0.93;
    vec3 over = max(light - knee, 0.0);
    return min(light, knee) + (most - knee) * (1.0 - exp(-over / (most - knee)));
}

void main() {
#ifdef PAINTED
    worldAt = paintedAt(across * 2.0 - 1.0);
#endif
    vec4 c = paint();
#ifdef FINISHED
    finalColor = c;
#elif defined(EASY)
    finalColor = vec4(sqrt(max(c.rgb, 0.0)) * c.a, c.a);
#else
    finalColor = vec4(sqrt(tint.a > 1.05 ? max(c.rgb, 0.0) : seenAs(max(c.rgb, 0.0))) * c.a, c.a);
#endif
#ifdef FADED
    finalColor *= opacity;
#endif
}
