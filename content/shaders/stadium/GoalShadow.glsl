// The shadow of a goal. The goal line runs along x, through the middle of the object. The shadow is sharp at the feet
// of the posts and softer further away; that of the net is faint.
#pragma queue 2460
#pragma blend Multiply
#pragma cull Off
#pragma depth Test
#pragma fog Off
uniform vec4 _Size;    // = 3.72 2.5 1.9 0       half of its width, its height, and how deep the net lies on the ground
uniform vec4 _Shadow;  // = 0.42 0.55 0.67 1
uniform float _Night;

VARYING vec2 vPlace;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vPlace = position.xz - uWorld[3].xz;
}
#else
// `lean`: how many metres a ray towards the light goes over the ground for each metre that it rises.
float Frame(vec2 lean) {
    float height = -vPlace.y / (abs(lean.y) < 0.1 ? 0.1 : lean.y);
    vec2 beyond = vec2(abs(vPlace.x + lean.x * height) - _Size.x, height - _Size.y);
    vec2 soft = fwidth(beyond) + 0.04 + 0.04 * abs(height);
    vec2 tube = clamp((0.08 - abs(beyond)) / soft + 0.5, 0.0, 1.0) * min(0.2 / soft, 1.0);
    vec2 inside = clamp(0.5 - beyond / soft, 0.0, 1.0);
    return max(tube.x * inside.y, tube.y * inside.x) * step(0.0, height);
}

void main() {
    vec2 lean = uSun.xz / max(uSun.y, 0.3);
    float dark = Frame(lean);
    dark = mix(dark, dark * 0.6 + (Frame(vec2(0.9, -1.1)) + Frame(vec2(-0.9, -1.1))) * 0.45, _Night);
    vec2 fromNet = abs(vPlace + lean * 0.35 + vec2(0.0, _Size.z * 0.6)) - vec2(_Size.x, _Size.z * 0.6);
    dark += 0.45 * smoothstep(-0.3, 0.3, -max(fromNet.x, fromNet.y));
    oColor = vec4(mix(vec3(1.0), _Shadow.rgb, min(dark, 1.0)), 1.0);
}
#endif
