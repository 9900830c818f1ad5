# A ring that runs outwards through the picture. Lengths are parts of its width.
properties = [_MainTex _Radius _Amplitude _WaveSize _CenterX _CenterY _ScreenRatio]
code = ["uniform float _Radius, _Amplitude, _WaveSize, _CenterX, _CenterY, _ScreenRatio;"
        "vec4 Shade(vec2 uv) {"
        "    vec2 away = (uv - vec2(_CenterX, _CenterY)) * vec2(1.0, _ScreenRatio);"
        "    float far = max(length(away), 0.0001);"
        "    float inRing = clamp((far - _Radius) / max(_WaveSize, 0.0001), -1.0, 1.0);"
        "    float push = inRing * (1.0 - inRing * inRing) * (1.0 - inRing * inRing) * 3.5 * _Amplitude;"
        "    return texture(_MainTex, uv - away / far * push * vec2(1.0, 1.0 / _ScreenRatio));"
        "}"]
