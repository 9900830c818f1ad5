#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Curve.h"
#include "engine/world/Component.h"
#include "engine/world/Event.h"

namespace engine {

DESCRIBED_ENUM(WidgetProperty, uint8_t, PositionX, PositionY, Width, Height, Scale, ScaleX, ScaleY, Angle,
               Red, Green, Blue, Alpha, GroupAlpha, Fill, Active)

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
    // The clip starts when this trigger is set, or when this boolean changes to `whenTrue`. Without either,
    // only by Play; the first clip then also starts whenever the animator is switched on.
    std::string trigger;
    std::string boolean;
    bool whenTrue = true;
    std::vector<WidgetTrack> tracks;
    std::vector<WidgetClipEvent> events;
};

// Plays clips on the widgets below its object, in game time. Whatever switches it off resets it: parameters,
// clip and time.
class WidgetAnimator : public Component {
    DESCRIBED_COMPONENT
public:
    std::vector<WidgetClip> clips;

    void SetTrigger(const std::string& name);
    void SetBool(const std::string& name, bool value);
    bool GetBool(std::string_view name) const;  // false until it is set

    // From a part of its length on; an unknown clip is logged. While switched off, it ignores this and
    // all parameters.
    void Play(const std::string& clip, float normalizedTime);
    void PlayFromStart(const std::string& clip) { Play(clip, 0); }
    const WidgetClip* GetPlaying() const;  // stays the last one after its end; nullptr: none
    float GetNormalizedTime() const;       // 1 at the end; counts on in loops
    // Also while hidden; 0 when there is no clip.
    float GetFirstClipLength() const { return clips.empty() ? 0 : clips.front().length; }
    float GetSpeed() const { return speed; }
    void SetSpeed(float value) { speed = value; }

    // Once a frame, after the routines.
    static void AdvanceAll();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    static constexpr size_t none = SIZE_MAX;

    void Begin(size_t clip, float time);
    void Advance(float seconds);
    void Apply();
    void RaiseEvents(float from, float to);

    float speed = 1;

    size_t playing = none;
    float time = 0;
    bool isMoving = false;
    uint32_t playCount = 0;                 // tells an event handler that another clip began
    std::vector<Ref<SceneObject>> targets;  // of the playing clip's tracks
    std::vector<std::string> trueBooleans;
};

}  // namespace engine
