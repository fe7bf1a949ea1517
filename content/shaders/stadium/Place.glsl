// What stands around the pitch in the small places. Its shading is stored in the colours of its vertices
// (tools/stadium/places.py); their opacity is the number of a finish. The weather adds its light, its haze
// and its snow.
uniform sampler2D _MainTex;  // one pattern in each colour channel
uniform vec4 _Air;           // = 0 0 0 0
uniform float _Veil;         // = 0.25    how much of that air lies in front of it
uniform float _Night;
uniform float _Snow;

VARYING vec2 vUv;
VARYING vec3 vColor;
VARYING vec3 vPattern;  // how strong each pattern is

#ifdef VERTEX
const int kBricks = 1, kPlanks = 2, kScales = 3, kRipples = 4, kGlow = 5;

void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    int finish = int(aColor.a * 5.0 + 0.5);
    float glow = float(finish == kGlow);
    float snow = _Snow * smoothstep(0.5, 0.75, normal.y) * step(3.4, position.y);  // none behind the net
    vPattern = vec3(finish == kBricks, finish == kPlanks, finish == kScales || finish == kRipples) *
               vec3(0.55, 0.55, 0.36) * (1.0 - snow);
    vUv = aUv + float(finish == kRipples) * vec2(sin(uTime.x * 0.7) * 0.05, uTime.x * 0.05);

    vec3 light = Exposed(uEquator.rgb + uSky.rgb * 0.35 + uSunColor.rgb) * mix(vec3(1.04), vec3(1.0, 0.84, 0.9), _Night);
    vec3 lit = mix(mix(aColor.rgb, vec3(1.0), snow) * light, _Air.rgb * 0.62, _Air.a * _Veil);
    vColor = mix(lit, aColor.rgb, glow * (1.0 - 0.3 * _Veil));
#ifdef FOG
    // The haze grows more slowly than on the pitch, so that a place stays visible in every weather.
    vFog = 1.0 / (1.0 + max(1.0 - vFog, 0.0) * mix(1.3, 0.4, glow));
#endif
}
#else
void main() { Show(vec4(vColor * (1.0 + dot(texture(_MainTex, vUv, -0.5).rgb - 0.5, vPattern)), 1.0)); }
#endif
