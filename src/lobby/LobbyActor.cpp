#include "lobby/LobbyActor.h"

#include "assets/ResExtension.h"
#include "assets/ResourceMgr.h"
#include "data/ActorTables.h"
#include "engine/scenefile/Template.h"
#include "engine/space/AnimationPlayer.h"
#include "engine/ui/Text.h"
#include "roster/ActorData.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(LobbyActor, Component, FIELDS(nameText, levelText))

void LobbyActor::Init(const Shared<ActorData>& hero) {
    if (modelTarget) Destroy(modelTarget);
    actorSerial = hero ? hero->actorSerialID() : 0;
    actorScript = hero ? hero->actorScript() : nullptr;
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
    const Ref<AnimationPlayer> player = model->GetComponentInChildren<AnimationPlayer>(true);
    if (const auto idle = player ? player->GetState("idle_lobby_1") : nullptr) {
        idle->loops = true;
        player->Play(idle->name);
    }
    return model;
}
