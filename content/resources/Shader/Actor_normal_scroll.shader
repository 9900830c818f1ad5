properties = [_Color _MainTex _StruckAmount _StruckColor _AshVal _RimColor _ActorColorFactor _VarColor]
kind = Figure
rim = 1.1
