# Bends the picture where the distortion camera saw something: red pushes sideways, green upwards.
properties = [_MainTex _DistortionTex]
code = ["uniform sampler2D _DistortionTex;"
        "vec4 Shade(vec2 uv) { return texture(_MainTex, uv + texture(_DistortionTex, uv).rg * 0.03); }"]
