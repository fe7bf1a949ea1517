// Paints a grey picture in up to three colours: red, green and blue of the mask say where each goes. For blits.
#pragma queue Overlay
#pragma cull Off
#pragma depth Off
#pragma fog Off
uniform sampler2D _Texture;
uniform sampler2D _ChannelMask;  // = black
uniform vec4 _Tint1;  // = 1 1 1 1
uniform vec4 _Tint2;  // = 1 1 1 1
uniform vec4 _Tint3;  // = 1 1 1 1

VARYING vec2 vUv;

#ifdef VERTEX
void main() {
    Project(aPosition);
    vUv = aUv;
}
#else
void main() {
    vec4 color = texture(_Texture, vUv);
    vec3 mask = texture(_ChannelMask, vUv).rgb;
    vec3 tint = _Tint1.rgb * mask.r + _Tint2.rgb * mask.g + _Tint3.rgb * mask.b;
    float painted = min(mask.r + mask.g + mask.b, 1.0);
    float light = dot(color.rgb, vec3(0.3, 0.59, 0.11));
    Show(vec4(mix(color.rgb, tint * light, painted), color.a));
}
#endif
