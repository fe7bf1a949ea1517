// The sky around the stadium, from the colour of the haze up to that of the zenith, with drifting clouds, and a city in
// front of mountains. The pictures lie over each other, are 120 metres high, and begin behind the stands.
#pragma queue 2450
#pragma fog Off
uniform sampler2D _MainTex;  // clouds, white where the light meets them
uniform sampler2D _Skyline;
uniform sampler2D _Lights;   // of the night: windows, stars and the moon
uniform float _Sight;        // = 1     0: the haze hides all
uniform float _City;         // = 1     0: nothing but sky
uniform float _Sunk;         // = 0     1: the city lies lower, where no stands hide its lower edge
uniform vec4 _Zenith;        // = 0.09 0.41 0.88 1
uniform vec4 _Clouds;        // = 1 1 1 1
uniform float _Night;

VARYING vec2 vUv;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    // The pictures lie lower at the far end, whose stands look low from where matches are played.
    float foot = mix(9.0, -17.0, smoothstep(-200.0, 250.0, aPosition.z));
    vUv = vec2(aUv.x + 0.5, (position.y - foot) / 120.0);
}
#else
void main() {
    vec2 uv = vec2(vUv.x, clamp(vUv.y, 0.01, 0.99));
    vec3 haze = uFogColor.rgb;
    vec3 color = mix(haze, _Zenith.rgb, smoothstep(0.12, 0.85, uv.y));
    vec4 city = texture(_Skyline, vec2(uv.x, min(uv.y + 0.2 * _Sunk, 0.99)));
    // Without the city, its lights are off too, even on the soft edges of its towers.
    vec3 lights = texture(_Lights, uv).rgb * _Night * max(_City, step(city.a, 0.1));
    color += lights * smoothstep(0.6, 1.0, _Sight);

    vec4 clouds = texture(_MainTex, uv + vec2(uTime.x / 1200.0, 0.0)) * min(_Sight * 2.5, 1.0 - 0.35 * _Night);
    color = color * (1.0 - clouds.a) + mix(color * clouds.a, clouds.rgb * _Clouds.rgb, 0.85);

    vec3 walls = city.rgb * mix(_Clouds.rgb, _Clouds.rgb * vec3(0.6, 0.6, 0.8), _Night) + lights * city.a;
    color = mix(color, color * (1.0 - city.a) + walls, _Sight * _City);
    oColor = vec4(color, 1.0);
}
#endif
