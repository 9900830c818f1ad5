#include "battle/actor/ActorEquipItem.h"

#include "assets/ResourceMgr.h"
#include "battle/actor/Actor.h"
#include "battle/actor/ActorItemModel.h"
#include "battle/actor/ActorModelController.h"
#include "core/util/UtilLayer.h"
#include "data/ProgramItemScript.h"
#include "data/tables/ActorTables.h"
#include "lobby/heroes/LobbyActor.h"
#include "net/packets/ServerRecords.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"

using Part = GDE_ItemPartsType;
using Slot = GDE_ItemSlotType;

static Shared<EquipItem> DefaultItem(uint64_t heroSerial, Slot slot) {
    const Shared<EquipItem> item = EquipItemMgr::Instance()->GetEquipDefaultItem(heroSerial, slot);
    return item ? item : EquipItemMgr::Instance()->EquipDefaultItem(heroSerial, slot);
}

Shared<ActorEquipItem> ActorEquipItem::Create(const Ref<Actor>& owner) {
    const auto made = MakeShared<ActorEquipItem>();
    made->_owner = owner;
    made->UpdateRegisterEventHandleer();
    return made;
}

Shared<ActorEquipItem> ActorEquipItem::Create(const Ref<LobbyActor>& owner) {
    const auto made = MakeShared<ActorEquipItem>();
    made->_lobbyowner = owner;
    made->UpdateRegisterEventHandleer();
    return made;
}

void ActorEquipItem::UpdateRegisterEventHandleer() {
    _listening.End();
    _listening.Add(ActorData::eventChangeEquipItem, Bind<&ActorEquipItem::OnChangeEquipItem>(this));
}

bool ActorEquipItem::Is3DModelPart(Part part) {
    return part == Part::Helmet || part == Part::Chest || part == Part::Back || part == Part::Weapon ||
           part == Part::Costume;
}

bool ActorEquipItem::Is3DModelSlot(Slot slot) {
    return slot == Slot::Helmet || slot == Slot::Chest || slot == Slot::Back || slot == Slot::Weapon ||
           slot == Slot::Costume;
}

// ---- Dressing ----

void ActorEquipItem::EquipItemModels(const Ref<SceneObject>& parent, GDE_ActorClassType classType,
                                     uint64_t heroSerial) {
    _parent = parent;
    const auto worn = [&](Slot slot) { return EquipItemMgr::Instance()->GetEquipItem(heroSerial, slot); };
    if (const Shared<EquipItem> costume = worn(Slot::Costume))
        return Attach(Part::Costume, *costume, classType);

    EquipHelmet(ActorDataMgr::Instance()->FindActor(heroSerial), worn(Slot::Helmet));
    const Shared<EquipItem> chest = worn(Slot::Chest);
    AttachOrRemove(Part::Chest, chest ? chest : DefaultItem(heroSerial, Slot::Chest), classType);
    AttachOrRemove(Part::Back, worn(Slot::Back), classType);
    AttachOrRemove(Part::Weapon, worn(Slot::Weapon), classType);
    UnequpItemModel(Part::Costume);
}

void ActorEquipItem::EquipHelmet(const Shared<ActorData>& hero, const Shared<EquipItem>& item) {
    if (!hero) return;
    const bool isShown = item && hero->IsShowHelmet();
    if (const Shared<EquipItem> helmet = isShown ? item : DefaultItem(hero->actorSerialID(), Slot::Helmet))
        Attach(Part::Helmet, *helmet, hero->actorScript()->ActorClassType, isShown);
}

void ActorEquipItem::AttachOrRemove(Part part, const Shared<EquipItem>& item, GDE_ActorClassType classType) {
    if (item)
        Attach(part, *item, classType);
    else
        UnequpItemModel(part);
}

void ActorEquipItem::Attach(Part part, const EquipItem& item, GDE_ActorClassType classType, bool isTinted) {
    const ServerDefItem* const tint = isTinted ? item._info.Get() : nullptr;
    EquipItemModel(_parent, part, item._script->BundlePath, item._script->GetModelFile(classType),
                   tint ? tint->randomColorR : 0, tint ? tint->randomColorG : 0,
                   tint ? tint->randomColorB : 0);
}

bool ActorEquipItem::EquipItemModel(const Ref<SceneObject>& parent, Part part, const std::string& bundle,
                                    const std::string& file, int32_t r, int32_t g, int32_t b) {
    UnequpItemModel(part);
    if (file.empty()) return false;
    const Ref<SceneObject> object = ResourceMgr::Instance()->LoadEquipItemModel(parent, bundle, file);
    const Ref<ActorItemModel> model = object ? object->GetComponent<ActorItemModel>() : nullptr;
    if (!model) {
        ResourceMgr::Instance()->UnloadEquipItemModel(object);
        return false;
    }
    model->AttachBonesToBase(parent);
    model->SetVariationColor(r != 0 || g != 0 || b != 0, r, g, b);
    AttachItemEffect(*model, parent);
    _equipItemDic[part] = model;
    return true;
}

void ActorEquipItem::AttachItemEffect(ActorItemModel& item, const Ref<SceneObject>& parent) {
    const DataRef<GDS_Actor> row = _owner        ? _owner->actorScript()
                                   : _lobbyowner ? _lobbyowner->actorScript
                                                 : nullptr;
    item.CreateAttachedEffect(parent, parent ? parent->GetComponent<ActorModelController>() : nullptr, row);
}

bool ActorEquipItem::UnequpItemModel(Part part) {
    const auto taken = _equipItemDic.extract(part);
    if (!taken) return false;
    if (const Ref<ActorItemModel>& model = taken.mapped()) {
        model->RestoreMaterials();
        model->UnloadAttachedEffect();
        ResourceMgr::Instance()->UnloadEquipItemModel(model->GetObject());
    }
    return true;
}

// ---- Changes of equipment ----

void ActorEquipItem::OnChangeEquipItem(Shared<ActorData> hero, int32_t, uint64_t equipItemID,
                                       uint64_t unequipItemID) {
    const uint64_t serial = equipItemID != 0 ? equipItemID : unequipItemID;
    if (!hero || !Shows(*hero) || serial == 0) return;
    const Shared<EquipItem> item = EquipItemMgr::Instance()->GetEquipItem(serial);
    if (!item || !Is3DModelPart(item->_script->ItemPartsType)) return;
    if (equipItemID != 0)
        PutOn(hero, item);
    else
        TakeOff(hero, item->_script->ItemPartsType);
    if (_lobbyowner) UtilLayer::SetLayer(_lobbyowner->GetObject(), UtilLayer::GetActorLayer(), true);
}

bool ActorEquipItem::Shows(const ActorData& hero) const {
    if (!_parent) return false;
    if (_lobbyowner) return _lobbyowner->actorSerial == hero.actorSerialID();
    return _owner && _owner->actorServerSerial == hero.actorSerialID();
}

void ActorEquipItem::PutOn(const Shared<ActorData>& hero, const Shared<EquipItem>& item) {
    const Part part = item->_script->ItemPartsType;
    if (part == Part::Helmet) return EquipHelmet(hero, item);
    Attach(part, *item, hero->actorScript()->ActorClassType);
}

void ActorEquipItem::TakeOff(const Shared<ActorData>& hero, Part part) {
    if (part == Part::Helmet)
        EquipHelmet(hero, nullptr);
    else if (part != Part::Chest)
        UnequpItemModel(part);
    else if (const Shared<EquipItem> plain = DefaultItem(hero->actorSerialID(), Slot::Chest))
        Attach(part, *plain, hero->actorScript()->ActorClassType);
}

// ---- Materials and the end ----

void ActorEquipItem::InitMaterials() {
    _materialList.clear();
    for (const auto& [part, model] : _equipItemDic)
        if (model)
            _materialList.insert(_materialList.end(), model->materialList().begin(),
                                 model->materialList().end());
}

void ActorEquipItem::RestoreMaterials() {
    for (const auto& [part, model] : _equipItemDic)
        if (model) model->RestoreMaterials();
}

void ActorEquipItem::IncDonDestroy(std::vector<Shared<PoolObjectData>>& pinned) {
    for (const auto& [part, model] : _equipItemDic) {
        if (!model) continue;
        if (const auto entry = ResourceMgr::Instance()->IncDontDestroy(model->GetObject()))
            pinned.push_back(entry);
    }
}

void ActorEquipItem::ReleaseItemModels() {
    _listening.End();
    while (!_equipItemDic.empty()) UnequpItemModel(_equipItemDic.begin()->first);
    _parent = nullptr;
    _materialList.clear();
}
