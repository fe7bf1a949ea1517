// Mown grass with the lines of a football pitch, drawn by their measures and so sharp from everywhere. The middle of
// the near goal line is where the object stands; the pitch lies towards its +z.
uniform sampler2D _MainTex;   // the ground, in its colours
uniform vec4 _MainTex_ST;     //               pictures for each metre
uniform vec4 _LineColor;      // = 1 1 1 1
uniform float _Stripe;        // = 5.5                metres

VARYING vec2 vPlace;
VARYING vec3 vLight;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vPlace = position.xz - uWorld[3].xz;
    vLight = aColor.rgb * Exposed(AmbientLight(normal) + SunLight(normal));
}
#else
// The share of this pixel within half of a line's width from its middle.
float Line(float from) {
    vec2 edges = clamp((from + vec2(0.06, -0.06)) / max(fwidth(from), 1e-4) + 0.5, 0.0, 1.0);
    return edges.x - edges.y;
}
// A rectangle on the goal line.
float Box(vec2 place, vec2 size) { return Line(max(abs(place.x) - size.x, place.y - size.y)); }

void main() {
    vec2 place = vec2(vPlace.x, 52.5 - abs(vPlace.y - 52.5));  // both halves are the same
    vec2 spot = vec2(place.x, place.y - 11.0);
    float fromSpot = length(spot);
    float lines = Box(place, vec2(20.16, 16.5)) + Box(place, vec2(9.16, 5.5)) + Line(length(place - vec2(0.0, 52.5)) - 9.15) +
                  Line(place.y - 52.5) + clamp((0.11 - fromSpot) / max(fwidth(fromSpot), 1e-4) + 0.5, 0.0, 1.0) + Line(fromSpot - 9.15) * step(16.5, place.y);
    vec2 inside = vec2(34.0 - abs(place.x), place.y);
    float edge = min(inside.x, inside.y);
    lines = (edge > 0.0 ? lines : 0.0) + Line(edge);

    float stripe = abs(fract(vPlace.y / (2.0 * _Stripe)) - 0.5) * 2.0 * _Stripe - 0.5 * _Stripe;
    float mown = clamp(stripe / max(fwidth(stripe), 0.05) + 0.5, 0.0, 1.0);
    vec3 grass = texture(_MainTex, vPlace * _MainTex_ST.xy, -0.7).rgb;
    grass *= 1.08 - mown * clamp(grass.g - grass.r, 0.0, 0.14);  // only what is green is mown
    Show(vec4(mix(grass, _LineColor.rgb, min(lines, 1.0) * 0.92) * vLight, 1.0));
}
#endif
