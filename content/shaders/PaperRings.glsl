// A paper disc of up to eight rings, 1 the outermost, with a torn hole and the waves that run from it.
#pragma queue AlphaTest
#pragma cull Off
uniform float _Diameter1;  // = 1
uniform float _Diameter2;  // = 0
uniform float _Diameter3;  // = 0
uniform float _Diameter4;  // = 0
uniform float _Diameter5;  // = 0
uniform float _Diameter6;  // = 0
uniform float _Diameter7;  // = 0
uniform float _Diameter8;  // = 0
uniform vec4 _Color1;  // = 1 1 1 1
uniform vec4 _Color2;  // = 1 1 1 1
uniform vec4 _Color3;  // = 1 1 1 1
uniform vec4 _Color4;  // = 1 1 1 1
uniform vec4 _Color5;  // = 1 1 1 1
uniform vec4 _Color6;  // = 1 1 1 1
uniform vec4 _Color7;  // = 1 1 1 1
uniform vec4 _Color8;  // = 1 1 1 1
uniform vec4 _HoleOffset;  // = 10 10 0 0     on the disc, whose sides are at -0.5 and 0.5
uniform float _HoleScale;        // = 0.1
uniform float _HoleRotation;     // = 0
uniform float _HoleDisplAmount;  // = 2      how ragged its edge is
uniform float _BigWaveAmount;    // = 0      how far the paper is pushed in
uniform float _WaveAmount;       // = 0.5
uniform float _WaveSpeed;        // = 10

VARYING vec2 vPlace;
VARYING float vLight;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    vec2 way = aPosition.xy - _HoleOffset.xy;
    float distance = length(way), near = exp(-distance * 6.0);
    float wave = sin(distance * 40.0 - uTime.x * _WaveSpeed) * _WaveAmount * 0.1 * near;
    position -= normal * (wave + _BigWaveAmount * near);
    Project(position);
    vPlace = aPosition.xy;
    vLight = 1.0 + wave * 3.0;
}
#else
void main() {
    float radius = length(vPlace) * 2.0;
    if (radius > _Diameter1 && radius > _Diameter2 && radius > _Diameter3 && radius > _Diameter4 &&
        radius > _Diameter5 && radius > _Diameter6 && radius > _Diameter7 && radius > _Diameter8) discard;
    vec2 way = vPlace - _HoleOffset.xy;
    float around = atan(way.y, way.x) + _HoleRotation;
    float ragged = sin(around * 5.0) * 0.5 + sin(around * 11.0 + 1.0) * 0.3 + sin(around * 17.0) * 0.2;
    if (length(way) < _HoleScale * 0.5 * (1.0 + 0.12 * _HoleDisplAmount * ragged)) discard;
    vec3 color = _Color1.rgb;
    if (radius < _Diameter2) color = _Color2.rgb;
    if (radius < _Diameter3) color = _Color3.rgb;
    if (radius < _Diameter4) color = _Color4.rgb;
    if (radius < _Diameter5) color = _Color5.rgb;
    if (radius < _Diameter6) color = _Color6.rgb;
    if (radius < _Diameter7) color = _Color7.rgb;
    if (radius < _Diameter8) color = _Color8.rgb;
    Show(vec4(color * vLight, 1.0));
}
#endif
