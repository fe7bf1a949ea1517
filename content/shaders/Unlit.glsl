// A texture times a colour, whatever the light.
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;
uniform vec4 _Color;  // = 1 1 1 1

VARYING vec2 vUv;
VARYING vec4 vColor;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vUv = aUv * _MainTex_ST.xy + _MainTex_ST.zw;
    vColor = aColor * _Color;
}
#else
void main() { Show(vec4(texture(_MainTex, vUv).rgb * vColor.rgb, 1.0)); }
#endif
