#pragma once

#include <string>

#include "ui/windows/SubWindow.h"

namespace engine {
class Button;
class Image;
class InputField;
class Text;
class Toggle;
}  // namespace engine

class SpriteList;

// Gives the player another name, once that has passed the check and he has said that he means it. It is free, so
// its scene leaves the price out.
class SubWindow_ChangeNickName : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void InitText();
    void ChangedNickName(std::string name);  // editing has ended
    void ChangedNickNameText(std::string name);
    void OnValueChanged();
    void OnClickCheck();
    void OnClickCreate();

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::changeNickName; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;

private:
    void SetChecked(bool isChecked);
    void OnChangedNickName(std::string nickName);

    Ref<Text> priceText;
    Ref<Text> curNickNameText;
    Ref<InputField> inputNickName;
    Ref<Toggle> toggle;
    Ref<Button> changeButton;
    Ref<Image> priceImage;
    Ref<SpriteList> priceTypeSpriteList;
    Ref<SceneObject> _markChecked;
    bool _isCheckNickName = false;
};
