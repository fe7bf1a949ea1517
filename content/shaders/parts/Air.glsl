// The air between the pitch and the stands, which keeps the stands in the background. Up to a little above the crossbar
// it is thick and dark, so that frame, ball and players stand out; further up it is thinner and lighter.
uniform vec4 _Air;  // = 0 0 0 0

VARYING vec4 vAir;  // its colour, multiplied by its opacity

#ifdef VERTEX
// Call it after Project. `share` is less than 1 for things that should catch the eye.
void PutInAir(vec3 position, float share) {
    float low = 1.0 - smoothstep(3.2, 6.5, position.y);
    float thick = _Air.a * mix(0.62, 1.35, low) * (1.0 - 0.7 * smoothstep(7.0, 12.0, position.y));
    thick *= 1.0 - 0.35 * smoothstep(35.0, 100.0, distance(position, uEye.xyz));  // far away, the haze takes over
    vAir = vec4(_Air.rgb * mix(vec3(1.0), vec3(0.3, 0.36, 0.72), low), 1.0) * (thick * share);
#ifdef FOG
    vFog = max(vFog, min(uFogRange.y * 0.005, 0.6));  // keeps the far end visible in every weather
#endif
}
#else
void ShowInAir(vec4 color) { Show(vec4(color.rgb * (1.0 - vAir.a) + vAir.rgb * color.a, color.a)); }
#endif
