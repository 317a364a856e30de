// Stands after every shader that paints a surface: turns light into a colour of the screen.
void main() {
#ifdef DOTTED
    // Seen through: a fine pattern of dots, which needs no order.
    ivec2 at = ivec2(gl_FragCoord.xy) & 3;
    int rank = ((at.x ^ at.y) & 1) * 8 + (at.y & 1) * 4 + (((at.x ^ at.y) >> 1) & 1) * 2 + ((at.y >> 1) & 1);
    if (opacity * 16.0 < float(rank) + 0.5) discard;
#endif
    vec4 c = paint();
#ifdef FINISHED
    finalColor = c;
#else
    finalColor = vec4(sqrt(max(c.rgb, 0.0)) * c.a, c.a);
#endif
}
