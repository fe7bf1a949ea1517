// Painted tubes of a TubeMesh: round in every light, and with soft edges however thin they are.
#pragma queue Transparent
#pragma blend Alpha
#pragma fog Off
uniform vec4 _Color;      // = 1 1 1 1
uniform vec4 _EdgeColor;  // = 0.5 0.57 0.78 1   multiplied with the colour, towards the outline

VARYING vec3 vLit;
VARYING float vHidden;  // above 0 in all pieces of a tube that lead to a hidden point
VARYING float vAcross;  // -1 to 1 from outline to outline

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vec3 way = mat3(uWorld) * vec3(aUv, sqrt(max(1.0 - dot(aUv, aUv), 0.0)));
    vAcross = dot(normal, normalize(cross(way, ToEye(position))));
    // Hides the frame of the goal's net from cameras that look out of the goal: it would block their view.
    vHidden = aPosition.z < -0.2 && uGaze.z > 0.75 ? 1.0 : 0.0;
    vLit = aColor.rgb * _Color.rgb * (Exposed(uSky.rgb + SunLight(normal)) * 0.6 + 0.55);
}
#else
void main() {
    float alpha = clamp((0.98 - abs(vAcross)) / max(fwidth(vAcross), 1e-4), 0.0, 1.0) * _Color.a;
    if (alpha <= 0.0 || vHidden > 0.0) discard;
    // Darker towards the outline, and on the side away from the light, so that near tubes look round.
    float dark = max(vAcross * vAcross * abs(vAcross), 0.45 * smoothstep(-0.1, 1.0, vAcross));
    Show(vec4(vLit * mix(vec3(1.0), _EdgeColor.rgb, dark), 1.0) * alpha);
}
#endif
