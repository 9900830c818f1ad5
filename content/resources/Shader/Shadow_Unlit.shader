properties = [_MainTex _ShadowColor]
kind = Unlit
