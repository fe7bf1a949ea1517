// Pictures that lose their colours: _EffectAmount 0 leaves them, 1 takes them all.
#pragma queue Transparent
#pragma blend Alpha
#pragma cull Off
#pragma depth Test
#pragma fog Off
uniform sampler2D _MainTex;
uniform vec4 _Color;          // = 1 1 1 1
uniform float _EffectAmount;  // = 0

VARYING vec2 vUv;
VARYING vec4 vColor;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vec4 color = aColor * _Color;
    vUv = aUv;
    vColor = vec4(color.rgb * color.a, color.a);
}
#else
void main() {
    vec4 color = texture(_MainTex, vUv) * vColor;
    Show(vec4(mix(color.rgb, vec3(dot(color.rgb, vec3(0.3, 0.59, 0.11))), _EffectAmount), color.a));
}
#endif
