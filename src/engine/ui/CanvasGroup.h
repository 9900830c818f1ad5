#pragma once

#include "engine/world/Component.h"

namespace engine {

// Fades and blocks everything below its object at once.
class CanvasGroup : public Component {
    DESCRIBED_COMPONENT
public:
    // Multiplies what lies below; an invisible group still takes hits.
    float GetAlpha() const { return alpha; }
    void SetAlpha(float value);
    // Whether buttons, toggles and the like below react.
    bool IsInteractive() const { return interactive; }
    void SetInteractive(bool on) { interactive = on; }
    // Otherwise touches go through to whatever lies behind.
    bool TakesHits() const { return takesHits; }
    void SetTakesHits(bool on);
    // Groups further up do not count for this one and what lies below.
    bool IgnoresParentGroups() const { return ignoresParentGroups; }
    void SetIgnoresParentGroups(bool on);

protected:
    void OnAttached() override;
    void OnEnable() override { MarkChanged(); }
    void OnDisable() override { MarkChanged(); }

private:
    void MarkChanged();

    float alpha = 1;
    bool interactive = true;
    bool takesHits = true;
    bool ignoresParentGroups = false;
};

}  // namespace engine
