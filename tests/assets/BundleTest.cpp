#include "PatchWorld.h"
#include "assets/CacheMgr.h"
#include "assets/IconCacheMgr.h"
#include "assets/ResourceMgr.h"
#include "assets/bundles/AssetBundleMgr.h"
#include "assets/bundles/BundleMgr.h"
#include "core/managers/GameMgr.h"
#include "core/pools/ObjectPoolMgr.h"
#include "engine/assets/Archive.h"
#include "engine/assets/DataAsset.h"
#include "engine/scenefile/Template.h"
#include "engine/sound/AudioClip.h"
#include "engine/space/Sprite.h"
#include "engine/world/Scene.h"
#include "engine/world/Transform.h"
#include "pack/IconMaker.h"
#include "pack/SoundMaker.h"

namespace {

class BundleTest : public PatchWorld {
protected:
    BundleTest() {
        Pack({{"bundles/Scenes/Login/scLogin.scene", "Login\n"},
              {"bundles/Scenes/LobbyAlways/scLobby.scene", "Lobby\n  Gate : Gate\n"},
              {"bundles/Scenes/LobbyAlways/lobbyUI.scene", "Buttons\n"},
              {"bundles/level/forest/map01.scene", "Forest\n"},
              {"bundles/Environment/Env_Lobby/Gate.object", "Gate\n"},
              {"bundles/TutorialData/a.txt", "first"},
              {"bundles/TutorialData/b.txt", "second"},
              {"bundles/UI/Icons/Item/ruby.png", MakeIcon("ui/icons/item", "ruby")},
              {"bundles/UI/Icons/Item/grade_epic.png", MakeIcon("ui/icons/item", "grade_epic")},
              {"bundles/ActorModel/Mark/shout.wav", MakeSound("shout")},
              {"bundles/Sounds/SoundUI/jingle.ogg", MakeSoundOgg("jingle")}});
        EXPECT_TRUE(StartAgain());
        AssetBundleMgr::Instance();
    }

    static Ref<DataAsset> LoadText(const std::string& name) {
        return AssetBundleMgr::Instance()->LoadAsset<DataAsset>(AssetBundleType::TutorialData, name, {"txt"});
    }
    static std::vector<std::string> OpenBundles() {
        std::vector<std::string> names;
        for (const Archive* archive : Archive::AllOpen())
            if (archive->GetName() != "resources") names.push_back(archive->GetName());
        std::sort(names.begin(), names.end());
        return names;
    }
    // In the scenes and on the shelf of templates.
    static size_t CountObjects() {
        std::vector<Scene*> scenes = Scenes::Loaded();
        scenes.push_back(&Scenes::Shelf());
        size_t count = 0;
        for (const Scene* scene : scenes)
            for (const Ref<SceneObject>& root : scene->GetRoots())
                count += root->GetComponentsInChildren<Transform>(true).size();
        return count;
    }
};

TEST_F(BundleTest, ABundleStaysOpenUntilItsLastAssetIsGivenBack) {
    const Ref<DataAsset> first = LoadText("a"), second = LoadText("b");
    EXPECT_EQ(first->bytes, "first");
    EXPECT_EQ(LoadText("a"), first);
    EXPECT_FALSE(LoadText("c"));
    AssetBundleMgr::Instance()->UnloadAsset(nullptr);

    AssetBundleMgr::Instance()->UnloadAsset(first);
    AssetBundleMgr::Instance()->UnloadAsset(second);
    EXPECT_EQ(OpenBundles(), std::vector<std::string>{"tutorialdata"});
    AssetBundleMgr::Instance()->UnloadAsset(first);
    EXPECT_TRUE(OpenBundles().empty());
    EXPECT_FALSE(first);  // goes with its bundle
}

TEST_F(BundleTest, WhatWasFirstOpenedForAnotherKeepsWhatItNeedsItself) {
    Pack({{"bundles/Scenes/LobbyAlways/scLobby.scene", "Lobby\n  Gate : Gate\n"},
          {"bundles/Environment/Env_Lobby/Gate.object", "Gate\n  Hinge : Hinge\n"},
          {"bundles/Environment/Common/Hinge.object", "Hinge\n"}});
    EXPECT_TRUE(StartAgain());
    BundleMgr::LoadScene("scenes/lobbyalways", "scLobby", true);
    Testing::RunFrames(2);
    const Ref<Template> gate =
        AssetBundleMgr::Instance()->LoadAsset<Template>(AssetBundleType::Env_Lobby, "Gate", {"prefab"});
    BundleMgr::UnloadScene("scLobby");
    Testing::RunFrames(2);
    EXPECT_EQ(OpenBundles(), (std::vector<std::string>{"environment/common", "environment/env_lobby"}));
    AssetBundleMgr::Instance()->UnloadAsset(gate);
    EXPECT_TRUE(OpenBundles().empty());
}

TEST_F(BundleTest, EveryLoadInTheBackgroundAnswersOnce) {
    std::vector<std::string> answers;
    const Ref<SceneObject> object = SceneObject::Create("requester");
    const Ref<Transform> requester = object->GetComponent<Transform>();
    const auto answer = Bind(AssetBundleMgr::Instance(), [&](Ref<Asset> asset) {
        answers.push_back(asset ? RefCast<DataAsset>(asset)->bytes : "none");
    });
    for (const char* name : {"a", "missing", "b"})
        ResourceMgr::Instance()->LoadAsync_Asset(requester, answer, AssetBundleType::TutorialData, name,
                                                 {"txt"}, DataAsset::StaticType());
    object->SetActive(false);
    Testing::RunFrames(10);
    std::sort(answers.begin(), answers.end());
    EXPECT_EQ(answers, (std::vector<std::string>{"first", "none", "second"}));
}

TEST_F(BundleTest, TwoRequestsForOneTemplateKeepNoBundleOpen) {
    const Ref<ObjectPoolMgr> pools = ObjectPoolMgr::Instance();
    for (int i = 0; i < 2; ++i)
        pools->LoadAsync<Transform>(pools, {}, PoolObjType::Environment, AssetBundleType::Env_Lobby, "Gate",
                                    {"prefab"});
    Testing::RunFrames(5);
    EXPECT_EQ(OpenBundles().size(), 1u);
    pools->Clear();
    EXPECT_TRUE(OpenBundles().empty());
}

TEST_F(BundleTest, TenSceneChangesLeaveNothingBehind) {
    const auto change = [](AssetBundleSceneType type, const char* path, const char* scene) {
        GameMgr::OnChangeScene_Begin();
        AssetBundleMgr::Instance()->UnloadAllLevelAssetBundles();
        AssetBundleMgr::Instance()->LoadLevel(type, path, scene, false);
        Testing::RunFrames(2);
    };
    CacheMgr::Instance();
    std::vector<std::string> afterFirst;
    size_t objects = 0;
    for (int i = 0; i < 10; ++i) {
        change(AssetBundleSceneType::LobbyAlways, "", "scLobby");
        AssetBundleMgr::Instance()->UnloadAllLevelAssetBundles();
        AssetBundleMgr::Instance()->LoadLevelAsync(AssetBundleSceneType::LobbyAlways, "", "lobbyUI", true);
        Testing::RunFrames(3);
        ASSERT_TRUE(Scenes::FindObject("Buttons"));
        ASSERT_TRUE(Scenes::FindObject("Gate"));  // out of a bundle that this one needs
        EXPECT_TRUE(IconCacheMgr::Instance()->Load(AssetBundleType::UI_Icon_Item, "ruby"));
        EXPECT_TRUE(
            ResourceMgr::Instance()->LoadEffectAudioClip(AssetBundleType::SoundActor, "shout", "Mark"));

        change(AssetBundleSceneType::Level, "forest", "map01");
        ASSERT_TRUE(Scenes::FindObject("Forest"));
        BundleMgr::UnloadUnusedAssetBundles();  // as at the end of every load
        EXPECT_EQ(OpenBundles(), std::vector<std::string>{"level/forest/map01"});
        if (i == 0) objects = CountObjects();
        EXPECT_EQ(CountObjects(), objects);
    }
}

TEST_F(BundleTest, IconsAreKeptUntilTheNextClear) {
    const Ref<IconCacheMgr> icons = IconCacheMgr::Instance();
    const Ref<Sprite> ruby = icons->Load(AssetBundleType::UI_Icon_Item, "ruby");
    EXPECT_TRUE(ruby);
    EXPECT_EQ(icons->Load(PoolIconType::UI_Icon_Item, "ruby"), ruby);
    EXPECT_TRUE(icons->LoadItemGrade(GDE_ItemGradeType::Epic));
    EXPECT_FALSE(icons->LoadItemGrade(GDE_ItemGradeType::End));
    EXPECT_FALSE(icons->Load(AssetBundleType::UI_Icon_Item, "nothing"));
    EXPECT_FALSE(icons->Load(AssetBundleType::UI_Effect, "ruby"));
    icons->ClearCache();
    EXPECT_FALSE(ruby);
}

TEST_F(BundleTest, PinnedSoundsSurviveAClear) {
    const Shared<ResourceMgr> resources = ResourceMgr::Instance();
    constexpr AssetBundleType own = AssetBundleType::SoundActor;
    resources->SetCacheEffectAudioClip(own, "shout", "Mark", true, false);
    const Ref<AudioClip> clip = resources->LoadEffectAudioClip(own, "shout", "Mark");
    resources->ClearEffectAudioClip();
    EXPECT_TRUE(clip);
    resources->ClearEffectAudioCacheCount();
    resources->ClearEffectAudioClipByBundleName("actormodel/mark");
    EXPECT_TRUE(clip);  // somebody plays it
    resources->RemoveEffectAudioClipToPool("shout");
    resources->ClearEffectAudioClipByBundleName("actormodel/mark");
    EXPECT_FALSE(clip);
    EXPECT_FALSE(resources->LoadEffectAudioClip(own, "nothing", "Mark"));
    EXPECT_TRUE(resources->LoadUIAudioClip("jingle", true));
}

TEST(BundleNames, FollowTheKindAndTheOwner) {
    const TestWorld world;
    const Ref<AssetBundleMgr> bundles = AssetBundleMgr::Instance();
    const AssetArgs withBundle = {"prefab", "Mark"};
    EXPECT_EQ(bundles->GetBundleName(AssetBundleType::ActorModel, withBundle), "actormodel/mark");
    EXPECT_EQ(bundles->GetBundleName(AssetBundleType::SoundActor, withBundle), "actormodel/mark");
    EXPECT_EQ(bundles->GetBundleName(AssetBundleType::ActorModel, {"prefab"}), "actormodel");
    EXPECT_EQ(bundles->GetBundleName(AssetBundleType::UI_Icon_ETC), "ui/icons/etc");
    EXPECT_EQ(bundles->GetBundleName(AssetBundleType::UI_Icon_Talent), "");
    EXPECT_EQ(bundles->GetBundleName(AssetBundleSceneType::Dictioonary), "scenes/dictionary");
    EXPECT_EQ(bundles->GetResourcePath(AssetBundleType::ActorModel, withBundle), "RorEzadu/ActorModel/Mark/");
}

}  // namespace
