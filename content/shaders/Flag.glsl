// Cloth in the wind. It hangs from the side where the texture begins, and glows by _Emission.
#pragma cull Off
uniform sampler2D _Texture;
uniform vec4 _Texture_ST;
uniform vec4 _Color;      // = 1 1 1 1
uniform float _Emission;  // = 0
uniform float _Wave;      // = 0.12     metres
uniform float _Speed;     // = 5

VARYING vec2 vUv;
VARYING vec3 vLight;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    float phase = aUv.x * 7.0 + aUv.y * 2.0 - uTime.x * _Speed + position.x;
    position += normal * (sin(phase) * _Wave * aUv.x);
    Project(position);
    vUv = aUv * _Texture_ST.xy + _Texture_ST.zw;
    float fold = 0.85 + 0.15 * cos(phase) * aUv.x;
    vLight = aColor.rgb * _Color.rgb * (Exposed(uEquator.rgb + uSunColor.rgb * 0.6) * fold + _Emission);
}
#else
void main() { Show(vec4(texture(_Texture, vUv).rgb * vLight, 1.0)); }
#endif
