// How far each point has moved across the screen: x in red, y in green. 0.5 is no movement, 0 and 1 are an eighth
// of the screen.
#pragma fog Off
uniform vec4 _PrevX;  // rows of the last frame's view and projection matrix
uniform vec4 _PrevY;
uniform vec4 _PrevW;
uniform float _VelocityMult;
VARYING vec3 vNow;
VARYING vec3 vBefore;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vec4 point = vec4(position, 1.0);
    vNow = gl_Position.xyw;
    vBefore = vec3(dot(_PrevX, point), dot(_PrevY, point), dot(_PrevW, point));
}
#else
void main() {
    vec2 way = (vNow.xy / vNow.z - vBefore.xy / vBefore.z) * 0.5 * _VelocityMult;
    oColor = vec4(way * 4.0 + 128.0 / 255.0, 0.0, 1.0);
}
#endif
