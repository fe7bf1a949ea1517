// Darkens the ground by a picture that is white where no shadow falls.
#pragma queue 2460
#pragma blend Multiply
#pragma cull Off
#pragma depth Test
#pragma fog Off
uniform sampler2D _MainTex;
uniform float _Strength;  // = 0.45

VARYING vec2 vUv;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vUv = aUv;
}
#else
void main() { oColor = vec4(mix(vec3(1.0), texture(_MainTex, vUv).rgb, _Strength), 1.0); }
#endif
