#pragma once

#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

// The button for one difficulty of the adventure. Whether that is open is the window's to check.
class AdventrueDifficulty : public Component {
    DESCRIBED_COMPONENT
public:
    void OnClick();
    void UpdateDifficulyState();
    void SetActive_Select(bool on);
    void SetActive_SelectEffect(bool on);
    void PlayAni();
    void OnOpenMapInfo(bool _isOpen) { SetActive_SelectEffect(!_isOpen); }

    GDE_DifficultyType _difficulty = GDE_DifficultyType::Normal;
    Ref<SceneObject> selectObj;
    Ref<SceneObject> selectEffectObj;

protected:
    void OnEnable() override;
};
