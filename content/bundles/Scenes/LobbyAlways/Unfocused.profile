depthOfField = (enabled=true focusDistance=0.5 aperture=2)
