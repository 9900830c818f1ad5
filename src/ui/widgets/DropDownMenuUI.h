#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"
#include "engine/world/Event.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

// A menu that shows the chosen option and drops down the others. Its labels carry text keys in the scene; the
// first one is the chosen option, each of the others lies on a button of its own.
class DropDownMenuUI : public Component {
    DESCRIBED_COMPONENT
public:
    SceneEvent<int32_t> eventClickBtn;  // the chosen option, counted as the scene has them

    void OnClickBtn(int32_t _index);  // of the label that was clicked
    void SetMenuIndex(int32_t _index);
    void SetDisableIndex(int32_t _index);  // this one and all behind it
    void SetActiveOffText(bool _active);

protected:
    void OnCreate() override;
    void OnEnable() override { SetActiveOffText(false); }

private:
    void ChangedTextList(int32_t index);

    std::vector<Ref<Text>> offTextList;
    Ref<SceneObject> _offTextParent;
    std::vector<std::string> _defaultTextList;  // as the scene has them
    std::vector<std::string> _tempTextList;     // as they show now
    std::vector<Ref<Button>> _buttonList;
};
