#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Component.h"
#include "ui/boxes/MessageButtonType.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

class RewardItem;

// The small boxes of the TutorialWindow. `Init` shows one, and its buttons hide it.
class TutorialMessageBox : public Component {
    DESCRIBED_COMPONENT
public:
    void Hide() { GetObject()->SetActive(false); }
    void Clear() {}

protected:
    // With finished texts. `ok` and `cancel` are the labels of two buttons; a single one says "OK".
    void Show(const std::string& title, const std::string& desc, MessageButtonType buttons,
              const std::string& ok, const std::string& cancel);

private:
    Ref<Text> titleText;
    Ref<Text> descText;
    Ref<SceneObject> type_ok;
    Ref<SceneObject> type_ok_cancel;
    Ref<Text> onlyOkBtnText;
    Ref<Text> okBtnText;
    Ref<Text> cancelBtnText;
};

// Whether to play the entry that has begun.
class TutorialMessageBox_Skip : public TutorialMessageBox {
    DESCRIBED_COMPONENT
public:
    void Init(MessageButtonType buttonType);
    void OnPlayTutorial();
    void OnSkip();
};

// Offers to promote a hero, or shows a gift. No entry shows it.
class TutorialMessageBox_Slot : public TutorialMessageBox {
    DESCRIBED_COMPONENT
public:
    void Init(bool promote);
    void OnClickOk();

private:
    Ref<RewardItem> rewardItem;
};

// Offers stamina, or tells that it has come. No entry shows it.
class TutorialMessageBox_ImgIcon : public TutorialMessageBox {
    DESCRIBED_COMPONENT
public:
    void Init(bool recharge);
    void OnClickOk();

private:
    Ref<Image> shopItemImage;
    bool _recharge = false;
};
