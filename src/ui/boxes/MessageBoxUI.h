#pragma once

#include <string>

#include "core/Game.h"
#include "engine/math/Vector2.h"
#include "engine/world/Component.h"
#include "ui/boxes/MessageButtonType.h"

namespace engine {
class Text;
}  // namespace engine

// Base of the kinds of message boxes: a title, a description that makes the box grow, and one of three groups
// of buttons. A box may lack any of its widgets.
class MessageBoxUI : public Component {
    DESCRIBED_COMPONENT
public:
    // Title and description are finished texts; the keys replace the labels of the buttons.
    void InitText(const std::string& title, const std::string& desc, MessageButtonType type,
                  const std::string& okKey = {}, const std::string& cancelKey = {},
                  const std::string& thirdKey = {});
    void ClearBtn();

    static std::string GetOkButtonLabel(MessageButtonType type);
    static std::string GetCancelButtonLabel(MessageButtonType type);

    Ref<Text> titleText;
    Ref<Text> descText;
    Ref<SceneObject> type_ok;
    Ref<SceneObject> type_ok_cancel;
    Ref<SceneObject> type_third_ok_cancel_desc;
    Ref<Text> onlyOkBtnText;
    Ref<Text> okBtnText;
    Ref<Text> cancelBtnText;
    Ref<Text> okthridBtnText;
    Ref<Text> cancelthridBtnText;
    Ref<Text> etcthridbtnText;

protected:
    void OnCreate() override;
    void OnEnable() override;

    static void SetText(const Ref<Text>& target, const std::string& text);

private:
    void AlignButtons(MessageButtonType type);
    void AlignSize();
    void RememberLayout();
    Routine OnProcess_TryAlign();
    static void SetActiveButtonGroup(const Ref<SceneObject>& group, bool on);

    // As the template has them.
    bool _isLayoutKnown = false;
    float _defaultTextHeight = 0;
    float _defaultHeight = 0;
    Vector2 _defaultTextPos;

    MessageButtonType _type = MessageButtonType::None;
    std::string _tempTitle;
    std::string _tempDesc;
    MessageButtonType _tempBtnType = MessageButtonType::None;
    std::string _tempOkBtnLocal;
    std::string _tempCancelBtnLocal;
    std::string _tempThridBtnLocal;
};
