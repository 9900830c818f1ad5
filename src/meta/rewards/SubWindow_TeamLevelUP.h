#pragma once

#include "ui/windows/SubWindow.h"

namespace engine {
class Text;
}

class LocalizeString;

// Tells the team's new level and the talent points that came with it. It cannot be left while it plays.
class SubWindow_TeamLevelUP : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void Init();  // afterwards the account has no gain left to tell
    void CloseLevelUpWindow();

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::teamLevelUP; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    void OnEscapeProcess() override;

private:
    Ref<Text> _txtLevel;
    Ref<LocalizeString> _txtAcquiredSkillPoint;
    Ref<SceneObject> _content;
    float _animDuration = 2;
    bool _isPlay = true;
};
