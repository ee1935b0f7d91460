void main() {
    vec4 color = stored(uv);
#ifndef TARGET
    color.rgb *= color.a;
#endif
    color.rgb = mix(color.rgb * tint.rgb, fill.rgb * color.a, fill.a);
    result = vec4(color.rgb, color.a * look.w) * (tint.a * mask());
}
