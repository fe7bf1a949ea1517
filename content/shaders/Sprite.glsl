// Pictures of the user interface and of the world: a texture times the colour of the vertices. Others define EFFECT, a
// function vec4 Effect(vec4 color, vec2 uv) that changes the result, and include this.
#pragma queue Transparent
#pragma blend Alpha
#pragma cull Off
#pragma depth Test
#pragma fog Off
uniform sampler2D _MainTex;
uniform vec4 _Color;  // = 1 1 1 1

VARYING vec2 vUv;
VARYING vec4 vColor;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vec4 color = aColor * _Color;
    vUv = aUv;
    vColor = vec4(color.rgb * color.a, color.a);
}
#else
void main() {
    vec4 color = texture(_MainTex, vUv) * vColor;
#ifdef EFFECT
    color = Effect(color, vUv);
#endif
    Show(color);
}
#endif
