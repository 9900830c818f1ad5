properties = [_Color _MainTex _opacity]
code = ["uniform vec4 _Color;"
        "uniform float _opacity;"
        "vec4 Shade(vec2 uv) { return mix(vec4(_Color.rgb, 1.0), texture(_MainTex, uv), _opacity); }"]
