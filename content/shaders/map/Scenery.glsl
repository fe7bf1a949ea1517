// The career's map. Its light and shadows are stored in the colours of its vertices (tools/map/scenery.py). With PITCH
// defined, a texture with mown stripes.
#pragma fog Off
uniform vec4 _Color;  // = 1 1 1 1      for vertices whose own colour is transparent
uniform vec4 _Cover;  // = 0 0 0 0      snow or wetness on what faces up
VARYING vec3 vColor;
#ifdef PITCH
uniform sampler2D _MainTex;
VARYING vec2 vUv;
#endif

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vColor = mix(aColor.rgb * mix(_Color.rgb, vec3(1.0), aColor.a), _Cover.rgb, _Cover.a * step(0.7, normal.y));
#ifdef PITCH
    vUv = aUv;
#endif
}
#elif defined(PITCH)
void main() {
    vec3 ground = texture(_MainTex, vUv * vec2(3.0, 2.0)).rgb * (1.0 + 0.1 * step(0.5, fract(vUv.x * 5.0)));
    Show(vec4(mix(ground, _Cover.rgb, _Cover.a), 1.0));
}
#else
void main() { Show(vec4(vColor, 1.0)); }
#endif
