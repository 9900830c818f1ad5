properties = [_Color _MainTex _TintColor _Dissolve]
kind = Unlit
