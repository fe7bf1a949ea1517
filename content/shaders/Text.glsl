// Letters, from textures that hold the distance to the letter's edge.
#pragma queue Transparent
#pragma blend Alpha
#pragma cull Off
#pragma depth Test
#pragma fog Off
uniform sampler2D _MainTex;
uniform vec4 _Color;         // = 1 1 1 1
uniform vec4 _OutlineColor;  // = 0 0 0 1
uniform float _OutlineWidth;  // = 0        1: as wide as the pictures allow, a fifth of the letters' size

VARYING vec2 vUv;
VARYING vec4 vColor;
VARYING float vEdge;

#ifdef VERTEX
void main() {
    bool outline = aUv.x > 1.5;
    vUv = vec2(outline ? aUv.x - 2.0 : aUv.x, aUv.y);
    vec4 color = outline ? vec4(_OutlineColor.rgb, _OutlineColor.a * aColor.a) : aColor * _Color;
    if (outline && _OutlineWidth <= 0.0) color.a = 0.0;
    vColor = vec4(color.rgb * color.a, color.a);
    vEdge = outline ? 0.5 - 0.45 * min(_OutlineWidth, 1.0) : 0.5;
    vec3 position, normal;
    Place(position, normal);
    Project(position);
}
#else
void main() {
    // Makes the edge one pixel wide at every size.
    vec2 texels = fwidth(vUv) * vec2(textureSize(_MainTex, 0));
    float sharpness = 24.0 / max(0.7 * length(texels), 0.01);
    float covered = clamp((texture(_MainTex, vUv).r - vEdge) * sharpness + 0.5, 0.0, 1.0);
    Show(vColor * covered);
}
#endif
