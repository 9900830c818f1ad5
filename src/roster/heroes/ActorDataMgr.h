#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "core/managers/SingletonData.h"
#include "core/util/OrderedMap.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Lasting.h"
#include "engine/world/Object.h"
#include "engine/world/StaticEvent.h"
#include "meta/mail/NoticeType.h"
#include "net/ServerList.h"
#include "roster/heroes/ActorListTypes.h"

class ActorData;
class ActorDataList;
class HeroInfoWindow;
struct GDS_Actor;
struct ServerDefHero;
struct ServerDefHeroPreset;
struct ServerDefHeroTalentPreset;

// Every hero the player owns, by server serial, in the order in which they came; the sorted lists of the
// screens; and what the hero screens share: the selected hero, their modes, the heroes chosen as material.
class ActorDataMgr : public SingletonData<ActorDataMgr> {
public:
    using Hero = Shared<ActorData>;

    static constexpr uint64_t EmptyActorSerial = 0;

    // A hero's level and combat power before it grew.
    struct HeroBeforInfo {
        int32_t beforLevel = 0;
        int32_t beforCombat = 0;
    };

    // ---- Heroes come and go ----

    uint64_t NewSerialID_ForClientOnly();
    Hero GenerateActor(uint64_t serial, int32_t actorId, int32_t exp,
                       const std::vector<uint64_t>& itemSerials, bool isLock, int32_t leaderSkill);
    void AddActor(const Shared<ServerDefHero>& hero, const ServerList<ServerDefHeroPreset>& presets,
                  const ServerList<ServerDefHeroTalentPreset>& talentPresets);
    void AddActor(uint64_t serial, int32_t actorId, int32_t exp, int32_t leaderSkill);
    Hero AddClientActor(int32_t actorId, int32_t level);
    void AddActor_ClientOnly(int32_t actorId);
    void Test();  // a developer's heroes, when there are none
    void DoRemoveActor(uint64_t serial);
    void DoRemoveActorAll();  // without any event

    // ---- Finding them. Server hero indexes are sign-extended to serials. ----

    Hero FindActor(uint64_t serial) const;
    Hero FindActorDataByActorID(int32_t actorId);        // the one that came first
    bool GetActorList(std::vector<Hero>& result) const;  // appends all
    Shared<ActorDataList> GetActorList(ActorDataAlignType order) const;
    int32_t actorListCount();
    void DumpActorList(ActorDataList& list);
    void ClearActorAlignList();
    Hero GetActorHasItem(uint64_t itemSerial);
    void GetActorList_ForTeamRegist(std::vector<Hero>& result, GDE_ActorClassType excluded) const;
    Hero FindActorForPromoteConsume(int32_t actorId, const Hero& excluded);
    bool IsNewActorBattleTeam(uint64_t serial) const;
    bool CheckActorState(const Hero& hero);
    int32_t GetSelectedActorIndex(ActorDataList* list) const;

    // ---- Selection and profile ----

    const Hero& SelectedActorData() const { return selected_actor_data; }
    void SetSelectedActorData(const Hero& hero);
    const DataRef<GDS_Actor>& SelectedActorScript() const { return _selectedActorScript; }
    void SetSelectedActorScript(const DataRef<GDS_Actor>& row);
    int32_t scriptLevel = 0;
    void TryEventChangedActorScriptLevel(int32_t level);
    Ref<HeroInfoWindow> actorInfoWindow;  // while it is open
    const Hero& ProfileActorData() const { return _profileActorData; }
    void SetProfileActorData(const Hero& hero);
    void SetProfileActor(uint64_t serial);
    Hero grownUpItemActor;  // for whom the last badge query found something to put on

    void OnChangeAccountLevel(int32_t before, int32_t level);

    // ---- Badges and bundles ----

    // Talents to learn, slots to fill and new runes: notices that no longer hold go, and new ones come. Every reply
    // that the server grants is followed by it.
    void CheckHeroNotice();
    // Whether that hero, or without one any hero, has one of these waiting. No flag asks for all of them.
    bool isHeroNotice(const Hero& hero, bool isSkill, bool isEquip, bool isSideStory, bool isEquipRune);
    int32_t GetBundleID(int32_t actorId) const;
    void AddOwnsBundle(int32_t actorId);
    void InitOwnsBundleList(const std::vector<int32_t>& bundleIds) { _ownsBundleIDList = bundleIds; }
    bool IsSameBundle(int32_t actorId) const;
    int32_t GetOwnsHeroCount() const { return static_cast<int32_t>(_ownsBundleIDList.size()); }
    void InitBundleActorData();
    DataRows<GDS_Actor> GetBundleActorList(int32_t actorId) const;
    DataRef<GDS_Actor> GetMaxGradeActorScript(int32_t actorId) const;
    bool IsGradeMaxLevel(const Hero& hero) const;
    bool IsFirstMaxLevel(int32_t level, int32_t bundleId) const;
    bool IsFirstMaxLevel(int32_t bundleId) const;
    void AddAutoPopup_FirstMaxLevel() {}

    // ---- Modes of the hero screens; a change is announced ----

    bool isSellHeroMode() const { return _isSellHeroMode; }
    void SetIsSellHeroMode(bool value);
    bool isGrowupMode() const { return _isGrowupMode; }
    void SetIsGrowupMode(bool value);
    bool isPromotionMode() const { return _isPromotionMode; }
    void SetIsPromotionMode(bool value);
    bool isWideActorListMode() const { return _isWideActorListMode; }
    void SetIsWideActorListMode(bool value);
    bool isOpenRuneInven() const { return _isOpenRuneInven; }
    void SetIsOpenRuneInven(bool value);
    bool isIngredientMaxLevel = false;
    void AddAlignClass(GDE_ActorClass type);
    void RemoveAlignClass(GDE_ActorClass type) { std::erase(alignClassList, type); }
    bool IsAlignClass(GDE_ActorClass type) const;
    void ClearAlignClass() { alignClassList.clear(); }
    void AddAlignElement(GDE_ActorElement type);
    void RemoveAlignElement(GDE_ActorElement type) { std::erase(alignElementList, type); }
    bool IsAlignElement(GDE_ActorElement type) const;
    void ClearAlignElement() { alignElementList.clear(); }
    std::vector<GDE_ActorClass> alignClassList;
    std::vector<GDE_ActorElement> alignElementList;
    void SetEventChangedClassAlignType() { eventChangedClassAlignType.Raise(); }
    void SetEventChangedElementAlignType() { eventChangedElementAlignType.Raise(); }
    void SetEventChangedScrollSize() { eventChangedScrollSize.Raise(); }

    // ---- Material, sale, promotion, growth ----

    bool IsIngredient(const Hero& hero) const;
    void AddIngredient(const Hero& hero);
    void RemoveIngredientActorData(const Hero& hero);
    void AddIngredientActorData(const Hero& hero) { RemoveIngredientActorData(hero); }  // it never adds
    bool IsIngredientResetAwaken() const;
    void MsgNotify_IngredientMaxLevel(bool answer);
    bool FindIngredientSerialList(std::vector<uint64_t>& serials) const;
    int32_t GetIngredientCount() const { return static_cast<int32_t>(_ingredientDataList.size()); }
    const std::vector<Hero>& GetIngredientDataList() const { return _ingredientDataList; }
    void ClearIngredientDataList();
    void SetEventAniStartIngredient(float length);
    void SetEventAniEndIngredient();
    bool FindHeroSellCheckData(Hero& hero, int32_t& price) const;
    void DoHeroSell(int32_t goldGained, const std::vector<uint64_t>& removed);
    void TryCombineActor(const Hero& hero, int32_t addExp, int32_t useGold);
    void TryPromoteActor(const Hero& hero);
    void DoPromoteActor(uint64_t serial, int32_t actorId, int32_t goldUsed, const std::vector<uint64_t>& used,
                        int32_t leaderSkill);
    void SetHeroBeforInfo(const Hero& hero);
    HeroBeforInfo GetHeroBerforInfo() const { return _heroBeforInfo; }
    void ClearHeroBeforInfo() { _heroBeforInfo = {}; }
    void SetGrowupState(const Hero& hero, int32_t exp, int32_t awakeLevel);
    void OnGoldBuyShop(bool answer);
    void MessageBox_Default(const std::string& titleKey, const std::string& textKey);
    int32_t GetNextUpgradeGrade(int32_t grade) const { return std::min(grade + 1, 5); }
    bool IsActorMaterialType(int32_t /*type*/) const { return false; }
    float GetAwakenAdjust(const DataRef<GDS_Actor>&) const { return 0; }
    void OpenGrowupSubWindow() {}
    void OpenPromotionSubWindow() {}
    std::vector<uint64_t> sellSerialIDList;

    // ---- Events ----

    inline static StaticEvent<Hero> eventAddedActorData;
    inline static StaticEvent<Hero> eventRemoveActorData;      // before it goes
    inline static StaticEvent<int32_t> eventRemovedActorData;  // after; the id of its row
    inline static StaticEvent<Hero> eventSelectedActorData;
    inline static StaticEvent<DataRef<GDS_Actor>> eventChangedActorScript;
    inline static StaticEvent<DataRef<GDS_Actor>, int32_t> eventChangedActorScriptLevel;
    inline static StaticEvent<Hero> eventGrowupActorData;
    inline static StaticEvent<Hero> eventPromoteActorData;
    inline static StaticEvent<Hero> eventProfileActorData;
    inline static StaticEvent<Hero> eventChangedProfileActor;
    inline static StaticEvent<bool, Hero> eventHerolock;
    inline static StaticEvent<> eventChangedClassAlignType;
    inline static StaticEvent<> eventChangedElementAlignType;
    inline static StaticEvent<> eventChangedScrollSize;
    inline static StaticEvent<std::vector<uint64_t>> eventSellHero;
    inline static StaticEvent<bool> eventChangedSellMode;
    inline static StaticEvent<bool> eventChangedGrowupMode;
    inline static StaticEvent<bool> eventChangedPromotionMode;
    inline static StaticEvent<bool> eventChangedWideActorListMode;
    inline static StaticEvent<> eventChangedIngredientList;
    inline static StaticEvent<int32_t, float> eventAniStartIngredient;  // index and length of the animation
    inline static StaticEvent<> eventAniAllEndIngredient;
    inline static StaticEvent<bool> eventOpenRuneInven;

protected:
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    template <class Fits> Hero FirstActor(const Fits& fits);

    inline static Lasting<uint64_t> serial_id_for_client_only{2'100'000'000};

    OrderedMap<uint64_t, Hero> _actorDataDic;       // by serial, in the order in which they came
    std::vector<Shared<ActorDataList>> _alignList;  // one for each order
    std::map<std::pair<NoticeType, uint64_t>, int32_t>
        _toldNotices;  // for each hero, how much there was to do
    Hero selected_actor_data;
    DataRef<GDS_Actor> _selectedActorScript;
    Hero _profileActorData;
    std::vector<Hero> _ingredientDataList;
    Hero _IngredientActorData;  // about whom a box asks
    int32_t _aniStartCount = 0;
    int32_t _aniEndCount = 0;
    std::vector<int32_t> _ownsBundleIDList;
    std::vector<int32_t> _firstMaxLevelBundleIDList;
    std::map<int32_t, DataRows<GDS_Actor>> _bundleActorDic;
    HeroBeforInfo _heroBeforInfo;
    bool _isSellHeroMode = false;
    bool _isGrowupMode = false;
    bool _isPromotionMode = false;
    bool _isWideActorListMode = false;
    bool _isOpenRuneInven = false;
};
