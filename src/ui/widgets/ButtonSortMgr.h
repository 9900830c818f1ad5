#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Callback.h"
#include "engine/world/Component.h"
#include "ui/windows/SubWindowType.h"

namespace engine {
class Text;
}

// Chooses the order of a list: a label with the chosen one, and a list of the others below it. The name of the
// object above each label says which order it is.
class ButtonSortMgr : public Component {
    DESCRIBED_COMPONENT
public:
    void OnClick_SortBtn(const Ref<SceneObject>& option);
    void SwapText(const Ref<Text>& label);
    void SetActiveObject();  // shows or hides the list
    void SetActiveObject(bool on);
    void SetActiveFalseObject() { SetActiveObject(false); }
    void OnClick_SetActive(const Ref<SceneObject>& object);

    void SetFuncEvent(const Callback<void(std::string)>& func) { _nofityGenric = func; }  // gets the order
    Callback<void()> EventFunc;

protected:
    void OnEnable() override;

private:
    void OnChangeEventSubWindow(SubWindowType type);

    Ref<Text> text_Basic;
    Ref<SceneObject> ActiveObject;
    std::string strActive;  // the chosen order
    Callback<void(std::string)> _nofityGenric;
};
