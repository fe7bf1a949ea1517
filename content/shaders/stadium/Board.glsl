// A board of lamps. By day the scene lights it, at night it shines. Where its picture is transparent, it has the
// colour _Accent.
uniform sampler2D _MainTex;
uniform vec4 _Accent;  // = 1 1 1 1
uniform float _Night;

VARYING vec2 vUv;
VARYING vec3 vLight;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vUv = aUv;
    vLight = mix(Exposed(uEquator.rgb + uSunColor.rgb * 0.8), vec3(1.3), _Night);
}
#else
void main() {
    vec4 picture = texture(_MainTex, vUv, -0.5);
    Show(vec4((picture.rgb + _Accent.rgb * (1.0 - picture.a)) * vLight, 1.0));
}
#endif
