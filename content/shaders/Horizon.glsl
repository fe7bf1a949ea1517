// The sky around the stadium.
#pragma fog Off
uniform sampler2D _MainTex;
uniform vec4 _Zenith;  // = 0.1 0.4 0.9 1
uniform float _Night;

VARYING vec2 vUv;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vUv = aUv;
}
#else
void main() { oColor = vec4(mix(texture(_MainTex, vUv).rgb, mix(uFogColor.rgb, _Zenith.rgb, vUv.y), _Night * 0.95), 1.0); }
#endif
