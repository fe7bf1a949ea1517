// The air between the pitch and the stands, which keeps them behind the play. It is thick and deep in colour up to a
// little above the crossbar, so that frame, ball and players stand out, and thinner and lighter from there on.
uniform vec4 _Air;  // = 0 0 0 0

VARYING vec4 vAir;  // its colour, multiplied by its opacity

#ifdef VERTEX
// After Project. `share`: less than 1 for what is to catch the eye.
void PutInAir(vec3 position, float share) {
    float low = 1.0 - smoothstep(3.2, 6.5, position.y);
    float thick = _Air.a * mix(0.62, 1.35, low) * (1.0 - 0.7 * smoothstep(7.0, 12.0, position.y));
    thick *= 1.0 - 0.35 * smoothstep(35.0, 100.0, distance(position, uEye.xyz));  // the haze takes over
    vAir = vec4(_Air.rgb * mix(vec3(1.0), vec3(0.3, 0.36, 0.72), low), 1.0) * (thick * share);
#ifdef FOG
    vFog = max(vFog, min(uFogRange.y * 0.005, 0.6));  // no weather wipes the far end out
#endif
}
#else
void ShowInAir(vec4 color) { Show(vec4(color.rgb * (1.0 - vAir.a) + vAir.rgb * color.a, color.a)); }
#endif
