#pragma once

#include <string>
#include <vector>

#include "battle/actor/HitInfluence.h"
#include "engine/math/Rect.h"
#include "engine/math/Vector3.h"
#include "engine/world/Component.h"

namespace engine {
class CanvasGroup;
}
class Actor;
class ActorinfluanceContainer;
class LocalizeString;
class UIAssetIcon;

// One step in the life of a floating text: a scale, a height or an alpha goes from one value to another.
struct SInfluenceData {
    DESCRIBED_RECORD
    float startDelayTime = 0;
    float transTime = 0;
    float startValue = 0;
    float goalValue = 0;

    bool IsValid() const {
        return startDelayTime != 0 || transTime != 0 || startValue != 0 || goalValue != 0;
    }
    bool IsForceType() const { return transTime <= 0; }
};

// The sideways bounce of a miss.
struct MissInfluence {
    DESCRIBED_RECORD
    float transTime = 0;  // a rate: it is over after 0.5 / transTime seconds
    float xOffset = 0;
    float yOffset = 0;

    bool IsForceType() const { return transTime <= 0; }
};

// A number or word that pops up over a unit, moves and fades as its template says, and then returns to its pool.
// As a rule it waits for its turn in the unit's ActorinfluanceContainer.
class ActorInfluence : public Component {
    DESCRIBED_COMPONENT
public:
    // `argStrings`: a text key, or an icon and a text key.
    void Init(const Ref<Actor>& owner, bool isCenter, bool isLeaderSkill,
              const std::vector<std::string>& argStrings);
    void Init(const Ref<Actor>& owner, const HitInfluence& hit, bool isCenter);

    void StartInfluence();  // with what Init was given
    void StartInfluence(const std::string& key);
    void StartInfluence(const std::string& iconName, const std::string& key);
    void StartInfluence(const HitInfluence& hit);
    void StopInfluence();

    void SetInfluenceText(const HitInfluence& hit);
    void SetAlpha(float alpha);
    bool IsComplete() const { return _processingCount == 0; }
    bool IsStartted() const { return _bStarted; }
    const std::vector<std::string>& ParamStrings() const { return _parmaStrings; }
    void SetContainer(const Ref<ActorinfluanceContainer>& container) { _containter = container; }
    void UpdatePosition();
    void UpdateLookAtCamera();

    Ref<RectTransform> canvasTransform;  // what is scaled and moved
    Ref<LocalizeString> localizeText;
    Ref<UIAssetIcon> influenceIcon;
    Ref<CanvasGroup> canvasGroup;
    float randomOffsetX = 0;
    SInfluenceData zoomFirst, zoomSecond, move, fade;
    MissInfluence miss;
    Ref<Transform> _start_pos_bone;

protected:
    void OnEnable() override { SetAlpha(1); }
    void OnLateUpdate() override;
    void OnDisable() override;

private:
    using Setter = void (ActorInfluence::*)(const SInfluenceData& step, float factor);

    void Init_Transform(const Ref<Actor>& owner);
    void Begin();
    float ClearestOffset() const;
    Rect GetPlace(float age) const;
    Routine Counted(Routine step);
    Routine Play(SInfluenceData step, Setter set);
    Routine OnProcess_Zoom();
    Routine OnProcess_Miss();
    void SetZoom(const SInfluenceData& step, float factor);
    void SetMove(const SInfluenceData& step, float factor);
    void SetFade(const SInfluenceData& step, float factor);
    Vector3 GetMove(const SInfluenceData& step, float factor) const;
    Vector3 GetMiss(float factor) const;

    Vector3 _defaultPos;
    Vector3 _defaultScale = Vector3::one;
    Vector3 _startPos;
    int32_t _processingCount = 0;
    std::vector<std::string> _parmaStrings;  // none for a hit
    HitInfluence hitInfluence;
    bool _is_LeaderSkill = false;
    Ref<Actor> curOwner;
    int32_t _reverseInflunce = 1;
    bool _bStarted = false;
    float _startTime = 0;
    Ref<ActorinfluanceContainer> _containter;
};
