#include "lobby/LobbyActor.h"

#include "assets/ResExtension.h"
#include "assets/ResourceMgr.h"
#include "battle/actor/ActorModelController.h"
#include "data/ActorTables.h"
#include "engine/scenefile/Template.h"
#include "engine/ui/Text.h"
#include "roster/ActorData.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(LobbyActor, Component, FIELDS(nameText, levelText))

void LobbyActor::Init(const Shared<ActorData>& hero) {
    if (modelTarget) Destroy(modelTarget);
    actorSerial = hero ? hero->actorSerialID() : 0;
    actorScript = hero ? hero->actorScript() : nullptr;
    GetObject()->SetActive(true);  // the model's clips start only where it is active
    modelTarget = actorScript ? LoadModel() : nullptr;
    GetObject()->SetActive(static_cast<bool>(modelTarget));
    if (!modelTarget) return;
    Helper_UI::SetText(nameText, hero->actorLocalizedName());
    Helper_UI::SetText(levelText, std::to_string(hero->actorLevel()));
}

Ref<SceneObject> LobbyActor::LoadModel() const {
    const Ref<Template> source = ResourceMgr::Instance()->LoadAsset<Template>(
        AssetBundleType::ActorModel, actorScript->Model, {ResExtension::PREFAB, actorScript->Bundle});
    if (!source) return nullptr;
    const Ref<SceneObject> model = source->MakeCopy(GetObject());
    if (const auto controller = model->GetComponent<ActorModelController>())
        controller->PlayAnimation(ANIM_STATE::IDLE_LOBBY_1, -1, 1, 0, 1, 0);
    return model;
}
