// Light around a ball, so that a keeper finds it at once, however far away it is. It shows only to cameras that look
// from behind the goal line, not to strikers.
#pragma queue Transparent
#pragma blend Alpha
#pragma cull Off
#pragma depth Test
uniform vec4 _Color;      // = 1 0.76 0.18 1
uniform float _Radius;    // = 0.3      metres
uniform float _Smallest;  // = 0.014    the radius from afar, as a share of the distance

VARYING vec2 vUv;
VARYING float vHeight;  // above the ground, where it fades out: otherwise the ground would cut it off in a line

#ifdef VERTEX
void main() {
    vec3 ball = uWorld[3].xyz, gaze = uGaze.xyz;
    float away = dot(gaze, ball) + uGaze.w;
    float radius = gaze.z > 0.0 ? max(_Radius, away * _Smallest) : 0.0;
    vec3 right = normalize(vec3(gaze.z, 0.0, -gaze.x));
    vUv = aUv * 2.0 - 1.0;
    vec3 position = ball + gaze * 0.13 + (right * vUv.x + cross(gaze, right) * vUv.y) * radius;
    vHeight = position.y;
    Project(position);
}
#else
void main() {
    float edge = length(vUv);
    float light = _Color.a * (1.0 - smoothstep(0.3, 1.0, edge)) * smoothstep(0.0, 0.12, vHeight);
    Show(vec4(mix(vec3(1.0), _Color.rgb, smoothstep(0.2, 0.7, edge)) * light, light));
}
#endif
