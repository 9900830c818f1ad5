#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Asset.h"
#include "engine/Event.h"
#include "engine/math/Curve.h"

namespace engine {

DESCRIBED_ENUM(WidgetProperty, uint8_t, PositionX, PositionY, Width, Height, Scale, ScaleX, ScaleY, Angle, Alpha, Red,
               Green, Blue, GroupAlpha, Fill, Active)

// One value of one object over the time of a clip.
struct WidgetTrack {
    DESCRIBED_RECORD
    std::string target;  // path from the animator's object; empty for that object itself
    WidgetProperty property = WidgetProperty::Alpha;
    Curve curve;
};

struct WidgetClipEvent {
    DESCRIBED_RECORD
    float time = 0;
    SceneEvent<> reached;
};

struct WidgetClip {
    DESCRIBED_RECORD
    std::string name;
    float length = 1;
    bool loops = false;
    // The clip starts when this trigger is set, or when this boolean takes the value `whenTrue`. The first clip
    // also starts by itself unless it has such a condition.
    std::string trigger;
    std::string boolean;
    bool whenTrue = true;
    std::vector<WidgetTrack> tracks;
    std::vector<WidgetClipEvent> events;
};

// Plays clips on the widgets below its object. Deactivating the object resets it: parameters, clip and time.
class WidgetAnimator : public Component {
    DESCRIBED_COMPONENT
public:
    std::vector<WidgetClip> clips;

    void SetTrigger(std::string_view name);
    void SetBool(std::string_view name, bool value);
    bool GetBool(std::string_view name) const;

    // From a part of its length on; an unknown clip is logged.
    void Play(std::string_view clip, float normalizedTime = 0);
    const WidgetClip* GetPlaying() const;  // nullptr: none
    float GetNormalizedTime() const;
    // Also while hidden. 0 when there is no clip.
    float GetFirstClipLength() const { return clips.empty() ? 0 : clips.front().length; }
    float GetSpeed() const { return speed; }
    void SetSpeed(float value) { speed = value; }

    // Once a frame, after the routines.
    static void AdvanceAll(float seconds);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    float speed = 1;
};

}  // namespace engine
