properties = [_Color _MainTex _StruckAmount _StruckColor _AshVal _RimColor _ActorColorFactor _VarColor]
kind = Figure
outline = #ffd84a
rim = 1
