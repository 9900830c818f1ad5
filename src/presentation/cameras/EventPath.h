#pragma once

#include "core/Game.h"
#include "engine/math/Vector3.h"
#include "engine/space/TriggerVolume.h"

class TrackedDolly;
class VirtualCamera;

// A volume that retunes a camera on a path, within two seconds, when anything enters it.
class EventPath : public TriggerVolume {
    DESCRIBED_COMPONENT
public:
    void SetEventValue(const Vector3& offset, float fov, const Ref<TrackedDolly>& trackDolly,
                       const Ref<VirtualCamera>& cam);

protected:
    void OnTriggerEnter(const Ref<BoxCollider>& other) override;

private:
    Routine Retune();

    Vector3 _offset;
    float _fov = 0;
    Ref<TrackedDolly> _trackDolly;
    Ref<VirtualCamera> _cam;
};

// Knows the camera that the volumes of its path are made for: that of its own object, unless told otherwise.
class EventPathCreator : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<VirtualCamera> _cvCamera;
    Ref<TrackedDolly> _trackDolly;

protected:
    void OnEnable() override;
};
