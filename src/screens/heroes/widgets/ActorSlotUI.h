#pragma once

#include "screens/heroes/widgets/ActorSlot.h"
#include "ui/widgets/ESlotBorderType.h"

namespace engine {
class Button;
class Image;
class Sprite;
}  // namespace engine

// A slot of a team or of the enemies of a map, with a name and a border for elites and bosses.
class ActorSlotUI : public ActorSlot {
    DESCRIBED_COMPONENT
public:
    void Clear() override;
    void SetActorName(const std::string& name);
    void SetBorderType(ESlotBorderType type);
    void SetDeadImg(bool on);
    void SetChangeImg(bool on);
    bool IsDead() const;
    void SetTeam(bool on);  // shows the whole slot
    void SetLeaderSkill(bool on);

    Ref<Text> ActorNeme;
    Ref<Image> bossTagBg;
    Ref<Image> enemyBg;
    Ref<Sprite> normalBgSprite;
    Ref<Sprite> eliteBgSprite;
    Ref<Sprite> bossBgSprite;
    Ref<Sprite> eliteTagSprite;
    Ref<Sprite> bossTagSprite;
    Ref<SceneObject> textBoss;  // of an elite
    Ref<SceneObject> textMapBoss;
    Ref<SceneObject> deadImage;
    Ref<SceneObject> changeImage;
    Ref<SceneObject> selectLeaderSkill;
    Ref<ActorGradeUI> needGradeUI;
    Ref<Button> _selectButton;
};
