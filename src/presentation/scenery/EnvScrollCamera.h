#pragma once

#include "engine/world/Lasting.h"
#include "presentation/scenery/EnvScroll.h"

// On the battle camera, after the follow camera: holds it between two heights and lets the scenery go along.
// It rests until the stage has told it where the camera stands.
class EnvScrollCamera : public Component {
    DESCRIBED_COMPONENT
public:
    inline static Lasting<bool> isPause;

    const Ref<EnvScroll>& envScrollTarget() const { return _envScrollTarget; }
    void set_envScrollTarget(const Ref<EnvScroll>& scenery);
    void InitDefaultCameraPos(const Vector3& position);
    // Where the main camera has the goal in the middle of its picture, kept level.
    static Vector3 GetViewPos(const Vector3& goal);

    float maxHeight = 3, minHeight = -1;  // from the default height

protected:
    void OnLateUpdate() override;

private:
    void MoveScenery(const Vector3& displacement);

    Ref<EnvScroll> _envScrollTarget;
    bool _hasDefaultPos = false;
    Vector3 _orgPos, _lastViewPos;
    float _curMaxHeight = 0, _curMinHeight = 0;
    ScrollLayerData _scrollLayer_FrontTop, _scrollLayer_FrontBottom, _scrollLayer_HideGroup, _scrollLayer_BG2;
};
