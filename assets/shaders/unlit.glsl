vec4 paint() { return vec4(tint.rgb, 1.0); }
