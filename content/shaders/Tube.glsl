// Painted tubes of a TubeMesh: round in every light, and with soft edges however thin they are.
#pragma queue Transparent
#pragma blend Alpha
#pragma fog Off
uniform vec4 _Color;      // = 1 1 1 1
uniform vec4 _EdgeColor;  // = 0.5 0.57 0.78 1   over the colour, towards the outline

VARYING vec3 vLit;
VARYING float vAcross;  // -1 to 1 from outline to outline

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vec3 way = mat3(uWorld) * vec3(aUv, sqrt(max(1.0 - dot(aUv, aUv), 0.0)));
    vAcross = dot(normal, normalize(cross(way, ToEye(position))));
    vLit = aColor.rgb * _Color.rgb * (Exposed(AmbientLight(normal) + SunLight(normal)) + 0.2);
}
#else
void main() {
    float alpha = clamp((0.98 - abs(vAcross)) / fwidth(vAcross), 0.0, 1.0) * _Color.a;
    Show(vec4(vLit * mix(vec3(1.0), _EdgeColor.rgb, vAcross * vAcross), 1.0) * alpha);
}
#endif
