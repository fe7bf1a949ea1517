// The goal's net. _AlphaBack thins it out for whoever looks through it.
#pragma queue Transparent
#pragma blend Alpha
#pragma cull Off
#pragma depth Test
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;
uniform vec4 _Color;        // = 1 1 1 1
uniform float _AlphaBack;  // = 1

VARYING vec2 vUv;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vUv = aUv * _MainTex_ST.xy + _MainTex_ST.zw;
}
#else
void main() {
    vec4 color = texture(_MainTex, vUv) * (_Color.a * _AlphaBack);
    Show(vec4(color.rgb * _Color.rgb, color.a));
}
#endif
