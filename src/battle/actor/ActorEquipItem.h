#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Listening.h"
#include "engine/world/SceneObject.h"

namespace engine {
class Material;
}

class Actor;
class ActorData;
class ActorItemModel;
class EquipItem;
class LobbyActor;
class PoolObjectData;

// Dresses a hero's model in the models of what he wears, and keeps up with changes of equipment. A battle unit, a
// lobby hero or a cut-in owns it, and ends it with ReleaseItemModels.
class ActorEquipItem : public SharedSelf<ActorEquipItem> {
public:
    // Both listen to changes of equipment from the start.
    static Shared<ActorEquipItem> Create(const Ref<Actor>& owner);
    static Shared<ActorEquipItem> Create(const Ref<LobbyActor>& owner);
    void UpdateRegisterEventHandleer();  // listens again after a release

    static bool Is3DModelPart(GDE_ItemPartsType part);
    static bool Is3DModelSlot(GDE_ItemSlotType slot);

    // All that the hero wears; a costume hides the rest.
    void EquipItemModels(const Ref<SceneObject>& parent, GDE_ActorClassType classType, uint64_t heroSerial);
    // In place of the part's old model, which goes even when the new one cannot be had. Black is no tint.
    bool EquipItemModel(const Ref<SceneObject>& parent, GDE_ItemPartsType part, const std::string& bundle,
                        const std::string& file, int32_t r, int32_t g, int32_t b);
    // The default one without an item, or while the hero hides his helmet.
    void EquipHelmet(const Shared<ActorData>& hero, const Shared<EquipItem>& item);
    bool UnequpItemModel(GDE_ItemPartsType part);
    void OnChangeEquipItem(Shared<ActorData> hero, int32_t presetSlot, uint64_t equipItemID,
                           uint64_t unequipItemID);

    void InitMaterials();  // collects those of the models that are on now
    const std::vector<Ref<Material>>& materialList() const { return _materialList; }
    void RestoreMaterials();
    void IncDonDestroy(std::vector<Shared<PoolObjectData>>& pinned);
    void ReleaseItemModels();

private:
    void Attach(GDE_ItemPartsType part, const EquipItem& item, GDE_ActorClassType classType,
                bool isTinted = true);
    void AttachOrRemove(GDE_ItemPartsType part, const Shared<EquipItem>& item, GDE_ActorClassType classType);
    void AttachItemEffect(ActorItemModel& item, const Ref<SceneObject>& parent);
    bool Shows(const ActorData& hero) const;
    void PutOn(const Shared<ActorData>& hero, const Shared<EquipItem>& item);
    void TakeOff(const Shared<ActorData>& hero, GDE_ItemPartsType part);

    Ref<Actor> _owner;
    Ref<LobbyActor> _lobbyowner;
    Ref<SceneObject> _parent;
    std::map<GDE_ItemPartsType, Ref<ActorItemModel>> _equipItemDic;
    std::vector<Ref<Material>> _materialList;
    Listening _listening;
};
