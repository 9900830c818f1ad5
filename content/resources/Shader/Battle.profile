bloom = (enabled=true intensity=1 threshold=1.01 softKnee=0.3 radius=4)
colorGrading = (enabled=true)
vignette = (enabled=true color=#101828 intensity=0.25 smoothness=0.3)
