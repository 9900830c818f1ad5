name = Hidden/K2_Fade
properties = [_Color _MainTex _Intensity]
code = ["uniform vec4 _Color;"
        "uniform float _Intensity;"
        "vec4 Shade(vec2 uv) { return mix(texture(_MainTex, uv), _Color, _Intensity); }"]
