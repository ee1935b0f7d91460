void main() {
    vec4 color = stored(uv);
#ifdef RENDER_TARGET
    // The colours of a render target are premultiplied by their alpha already.
    result = vec4(color.rgb * tint.rgb + fill.rgb * color.a, color.a * fill.a) * (tint.a * mask());
#else
    result = vec4(color.rgb * tint.rgb + fill.rgb, fill.a) * (color.a * tint.a * mask());
#endif
}
