// Cloth in the wind (stage/render/Cloth.h). It is held along its pole, or along its upper edge. _Emission makes it
// glow, more so at night.
#pragma cull Off
uniform sampler2D _Texture;
uniform float _Emission;  // = 0
uniform float _Wave;      // = 0.12     metres
uniform float _Speed;     // = 5
uniform float _Hanging;   // = 0        1: held from above
uniform float _Night;
uniform float _InAir;  // = 1        0 on the pitch
#include "parts/Air"

VARYING vec2 vUv;
VARYING vec3 vLight;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    float loose = mix(sqrt(aUv.x), 1.0 - aUv.y, _Hanging);
    float time = uTime.x * _Speed + aColor.a * 6.283 + uWorld[3].x * 1.7;
    // Waves run away from the pole, with slower gusts on top.
    float wave = aUv.x * 9.0 - aUv.y * 2.5 - time, gust = aUv.x * 4.0 + aUv.y * 1.5 - time * 0.43;
    float swing = (sin(wave) + 0.7 * sin(gust)) * loose * _Wave;
    float sag = (1.0 - _Hanging) * aUv.x * aUv.x * _Wave * (1.2 + 0.6 * sin(time * 0.21));
    position += normal * swing + uWorld[1].xyz * (0.45 * swing - sag) + uWorld[0].xyz * (0.3 * cos(wave) * loose * _Wave);
    Project(position);
    PutInAir(position, _InAir * 0.7);
    vUv = aUv;
    float fold = 0.95 + (0.17 * cos(wave) + 0.07 * cos(gust)) * loose;
    vLight = aColor.rgb * (Exposed(uEquator.rgb + uSunColor.rgb) * fold + _Emission * (1.0 + 2.0 * _Night));
}
#else
void main() { ShowInAir(vec4(texture(_Texture, vUv).rgb * vLight, 1.0)); }
#endif
