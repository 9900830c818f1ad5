#include <gtest/gtest.h>

#include <set>

#include "engine/Random.h"
#include "engine/Testing.h"
#include "engine/platform/Log.h"
#include "engine/world/Scene.h"

using namespace engine;

namespace {

std::vector<Ref<SceneObject>> objects;  // the destroyed ones included
int actsLeft = 0;
int depth = 0;

Ref<SceneObject> AnyObject() {
    return objects[static_cast<size_t>(Random::Range(0, static_cast<int32_t>(objects.size())))];
}

void ActAtRandom();

// Checks that its hooks come in a possible order, and does anything at all inside them.
class Agent : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<SceneObject> friendObject;
    Ref<Agent> friendAgent;

    void CheckAtRest() const {
        EXPECT_FALSE(destroyed);
        EXPECT_EQ(isOn, IsActiveAndEnabled()) << GetName();
        EXPECT_TRUE(created || !GetObject()->IsActive()) << GetName();
    }

protected:
    void OnCreate() override {
        EXPECT_FALSE(created);
        created = true;
        Act();
    }
    void OnEnable() override {
        EXPECT_TRUE(created && !isOn && !destroyed);
        isOn = true;
        Act();
    }
    void OnStart() override {
        EXPECT_TRUE(isOn && !started);
        started = true;
        StartRoutine(Wander());
        Act();
    }
    void OnUpdate() override {
        EXPECT_TRUE(isOn && started);
        Act();
    }
    void OnFixedUpdate() override { OnUpdate(); }
    void OnDisable() override {
        EXPECT_TRUE(isOn && !destroyed);
        isOn = false;
        Act();
    }
    void OnDestroy() override {
        EXPECT_TRUE(created && !isOn && !destroyed);
        destroyed = true;
        Act();
    }

private:
    Routine Wander() {
        for (;;) {
            co_await NextFrame();
            EXPECT_FALSE(destroyed);
            Act();
        }
    }

    void Act() {
        const std::string before = text;
        ActAtRandom();
        EXPECT_EQ(text, before);  // still in memory, whatever happened
    }

    std::string text = "a text that is too long for the string itself";
    bool created = false;
    bool isOn = false;
    bool started = false;
    bool destroyed = false;
};
DESCRIBE_COMPONENT(Agent, Component, FIELDS(friendObject, friendAgent))

void AddObject(const Ref<SceneObject>& object) {
    if (!object) return;
    objects.push_back(object);
    for (const Ref<SceneObject>& child : object->GetChildren()) AddObject(child);
}

void ActAtRandom() {
    if (actsLeft <= 0 || depth > 6) return;
    --actsLeft;
    ++depth;
    const Ref<SceneObject> one = AnyObject();
    const Ref<SceneObject> other = AnyObject();
    const size_t alive =
        static_cast<size_t>(std::count_if(objects.begin(), objects.end(), [](auto& at) { return !!at; }));
    switch (one ? Random::Range(0, 20) : 0) {
        case 0:
            if (alive < 60) AddObject(SceneObject::Create("made", other));
            if (objects.back()) objects.back()->AddComponent<Agent>();
            break;
        case 1:
            if (alive < 60 && one->GetComponentsInChildren<Component>(true).size() < 40)
                AddObject(SceneObject::Copy(one, other));
            break;
        case 2:
        case 3: one->SetActive(true); break;
        case 4:
        case 5: one->SetActive(false); break;
        case 6:
        case 7: one->SetParent(other); break;
        case 8: one->SetParent(nullptr, false); break;
        case 9: Destroy(one); break;
        case 10: DestroyNow(one); break;
        case 11:
        case 12:
        case 13:
            if (one->GetComponents<Agent>().size() > 3) break;
            if (Ref<Agent> added = one->AddComponent<Agent>()) {
                added->friendObject = other;
                if (other) added->friendAgent = other->GetComponent<Agent>();
            }
            break;
        case 14:
        case 15:
            if (Ref<Agent> agent = one->GetComponent<Agent>()) agent->SetEnabled(!agent->IsEnabled());
            break;
        case 16: DestroyNow(one->GetComponent<Agent>()); break;
        case 17: one->SurviveSceneLoads(); break;
        default: one->SetActive(!one->IsActiveSelf()); break;
    }
    --depth;
}

struct AgentScene : SceneSource {
    AgentScene() { Scenes::AddSource(*this); }
    ~AgentScene() override { Scenes::RemoveSource(*this); }
    bool HasScene(std::string_view) const override { return true; }
    void BuildScene(std::string_view, Scene& scene) override {
        for (int i = 0; i < 10; ++i) {
            objects.push_back(SceneObject::CreateIn(scene, "loaded"));
            objects.back()->AddComponent<Agent>();
        }
    }
};

void CheckTree(const Ref<SceneObject>& object, bool activeAbove, std::set<uint64_t>& found) {
    EXPECT_TRUE(found.insert(object.GetId()).second);
    EXPECT_EQ(object->IsActive(), activeAbove && object->IsActiveSelf());
    for (const Ref<Agent>& agent : object->GetComponents<Agent>()) agent->CheckAtRest();
    for (const Ref<SceneObject>& child : object->GetChildren()) {
        ASSERT_TRUE(child);
        EXPECT_EQ(child->GetParent(), object);
        CheckTree(child, object->IsActive(), found);
    }
}

TEST(RandomWorld, HooksThatActivateMoveCopyAndDestroyEachOtherLeaveASoundTree) {
    LogRecorder log;
    Log::SetOutput(false);
    for (uint64_t seed = 1; seed <= 300 && !::testing::Test::HasFailure(); ++seed) {
        SCOPED_TRACE("seed " + std::to_string(seed));
        TestWorld world;
        Random::Seed(seed);
        AgentScene source;
        objects = {nullptr};
        for (int frame = 0; frame < 20; ++frame) {
            actsLeft = 60;
            if (frame % 7 == 0)
                Scenes::Load("agents", frame == 14 ? SceneLoadMode::Additive : SceneLoadMode::Single);
            Testing::RunFrame();
            actsLeft = 0;
            std::set<uint64_t> found;
            for (const Scene* scene : Scenes::Loaded())
                for (const Ref<SceneObject>& root : scene->GetRoots()) {
                    ASSERT_TRUE(root);
                    EXPECT_FALSE(root->GetParent());
                    CheckTree(root, true, found);
                }
            for (const Ref<SceneObject>& object : objects)
                EXPECT_TRUE(!object || found.contains(object.GetId()));
        }
    }
    Log::SetOutput(true);
    for (const LogRecorder::Line& line : log.lines)  // only refusals, no exceptions
        EXPECT_TRUE(line.text.find("being destroyed") != std::string::npos ||
                    line.text.find("child of itself") != std::string::npos ||
                    line.text.find("starts no routine") != std::string::npos)
            << line.text;
}

}  // namespace
