#include "screens/heroes/widgets/ActorSlotUI.h"

#include "engine/space/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "screens/heroes/widgets/ActorGradeUI.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(ActorSlotUI, ActorSlot,
                   FIELDS(ActorNeme, bossTagBg, enemyBg, normalBgSprite, eliteBgSprite, bossBgSprite,
                          eliteTagSprite, bossTagSprite, textBoss, textMapBoss, deadImage, changeImage,
                          selectLeaderSkill, needGradeUI, _selectButton))

void ActorSlotUI::Clear() {
    ActorSlot::Clear();
    SetBorderType(ESlotBorderType::eNomal);
    SetDeadImg(false);
    SetChangeImg(false);
}

void ActorSlotUI::SetActorName(const std::string& name) { Helper_UI::Write(ActorNeme, name); }

void ActorSlotUI::SetBorderType(ESlotBorderType type) {
    const bool isElite = type == ESlotBorderType::eElite, isBoss = type == ESlotBorderType::eBoss;
    if (!isElite && !isBoss && type != ESlotBorderType::eNomal) return;
    Helper_UI::SetActive(bossTagBg, isElite || isBoss);
    if (bossTagBg) bossTagBg->SetSprite(isBoss ? bossTagSprite : eliteTagSprite);
    if (enemyBg) enemyBg->SetSprite(isBoss ? bossBgSprite : isElite ? eliteBgSprite : normalBgSprite);
    Helper_UI::SetActive(textBoss, isElite);
    Helper_UI::SetActive(textMapBoss, isBoss);
}

void ActorSlotUI::SetDeadImg(bool on) { Helper_UI::SetActive(deadImage, on); }

void ActorSlotUI::SetChangeImg(bool on) { Helper_UI::SetActive(changeImage, on); }

bool ActorSlotUI::IsDead() const { return Helper_UI::IsActive(deadImage); }

void ActorSlotUI::SetTeam(bool on) { GetObject()->SetActive(on); }

void ActorSlotUI::SetLeaderSkill(bool on) { Helper_UI::SetActive(selectLeaderSkill, on); }
