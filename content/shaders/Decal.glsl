// Lays a badge or a pattern over what a texture shows already. For blits.
#pragma queue Overlay
#pragma blend Alpha
#pragma cull Off
#pragma depth Off
#pragma fog Off
uniform sampler2D _MainTex;
uniform vec4 _Color;          // = 1 1 1 1
uniform vec4 _SpecularColor;  // = 0 0 0 0

VARYING vec2 vUv;

#ifdef VERTEX
void main() {
    Project(aPosition);
    vUv = aUv;
}
#else
void main() {
    vec4 color = texture(_MainTex, vUv) * _Color.a;
    Show(vec4(color.rgb * _Color.rgb + _SpecularColor.rgb * color.a, color.a));
}
#endif
