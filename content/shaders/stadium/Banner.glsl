// One row of a strip of banners, with gaps between them. Their lower edges stir in the wind.
#pragma queue 2600
#pragma blend Alpha
#pragma depth Test
uniform sampler2D _MainTex;
uniform vec4 _Rows;   // = 0 1 0 0      the part of the picture's height that it shows, from below
uniform float _Stir;  // = 0            as a share of the picture's width
#include "parts/Air"

VARYING vec2 vUv;
VARYING vec3 vLight;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    PutInAir(position, 1.0);
    vUv = aUv;
    vLight = aColor.rgb * Exposed(uEquator.rgb + uSunColor.rgb);
}
#else
void main() {
    float wind = (abs(fract(vUv.x * 7.0 - uTime.x * 0.45) - 0.5) * 4.0 - 1.0) * (1.0 - vUv.y) * _Stir;
    vec4 cloth = texture(_MainTex, vec2(vUv.x + wind, mix(_Rows.x, _Rows.y, vUv.y) + 2.0 * wind), -0.5);
    ShowInAir(vec4(cloth.rgb * vLight * (1.0 + 20.0 * wind), cloth.a));
}
#endif
