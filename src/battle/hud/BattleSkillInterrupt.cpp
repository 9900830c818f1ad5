#include "battle/hud/BattleSkillInterrupt.h"

#include "assets/ResExtension.h"
#include "battle/actor/Actor.h"
#include "core/pools/ObjectPoolMgr.h"
#include "engine/world/Transform.h"
#include "ui/widgets/UIAssetIcon.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(BattleSkillInterrupt, Component, FIELDS(_skillIcon1, _skillIcon2))

void BattleSkillInterrupt::Show(const Ref<Actor>& target) {
    const Ref<BattleSkillInterrupt> banner = ObjectPoolMgr::Instance()->Load<BattleSkillInterrupt>(
        PoolObjType::BattleUI, AssetBundleType::UI_Battle_CDH, "BattleSkillInterrupt",
        {ResExtension::PREFAB});
    if (!banner) return;
    const Ref<SceneObject> object = banner->GetObject();
    object->SetParent(UIMgr::Instance()->canvasTransform());
    object->SetActive(true);
    object->GetTransform().SetLocalScale(Vector3::one);
    object->GetTransform().SetLocalPosition({0, 180, 0});
    object->SetSiblingIndex(1);
    banner->SetData(target);
}

void BattleSkillInterrupt::SetData(const Ref<Actor>& owner) {
    _owner = owner;
    StartRoutine(OnProcess_Unload());
}

Routine BattleSkillInterrupt::OnProcess_Unload() {
    co_await WaitSeconds(3);
    ObjectPoolMgr::Instance()->RemoveInstance(GetObject());
}
