#include "RandomPlayer.h"
#include "engine/Engine.h"
#include "engine/text/Format.h"
#include "engine/ui/InputSystem.h"
#include "engine/ui/PointerHandler.h"
#include "engine/world/SceneObject.h"
#include "net/QWNetworkMgr.h"
#include "net/QWNetworkRequest.h"

namespace {

struct Kind {
    const char* name;
    NewAccount::Kind account;
    bool hasTroubles;
};
void PrintTo(const Kind& kind, std::ostream* out) { *out << kind.name; }

struct RandomPlayerTest : RandomPlayer, testing::WithParamInterface<Kind> {};

TEST_P(RandomPlayerTest, MeetsNoErrorNoDeadEndAndLosesNothing) {
    meetsTroubles = GetParam().hasTroubles;
    PlayFor(Setting("MINUTES", 20), GetParam().account);
}

INSTANTIATE_TEST_SUITE_P(, RandomPlayerTest,
                         testing::Values(Kind{"New", NewAccount::Fresh, false},
                                         Kind{"NewOnABadWire", NewAccount::Fresh, true},
                                         Kind{"Prepared", NewAccount::Prepared, false},
                                         Kind{"PreparedOnABadWire", NewAccount::Prepared, true}),
                         testing::PrintToStringParamName());

// ---- One tap too many ----

// What is asked of the server as the interface answers a touch; the rest the game asks by itself.
std::vector<std::string>* asked = nullptr;
size_t askedBefore = 0;

std::vector<Shared<QWNetworkRequest>> Requests() {
    if (asked == nullptr || QWNetworkMgr::IsQuitting()) return {};
    return QWNetworkMgr::Instance()->m_RequestQueue;
}
void BeforeTouches() { askedBefore = Requests().size(); }
void AfterTouches() {
    const std::vector<Shared<QWNetworkRequest>> requests = Requests();
    for (size_t i = askedBefore; i < requests.size(); ++i) asked->push_back(requests[i]->m_Cmd);
}
const bool listens = Engine::OnPhase(Phase::PointerEvents, &BeforeTouches, -1) &&
                     Engine::OnPhase(Phase::PointerEvents, &AfterTouches, 1);

Ref<SceneObject> FindButton(Vector2 place) {
    const std::vector<Ref<SceneObject>> hits = InputSystem::Current()->HitAll(place);
    for (Ref<SceneObject> at = hits.empty() ? nullptr : hits.front(); at; at = at->GetParent())
        for (const Ref<Component>& component : at->GetComponents<Component>())
            if (dynamic_cast<PointerClickHandler*>(component.Get()) != nullptr) return at;
    return nullptr;
}

// Whose thumb taps everything twice, before he can have seen what the first tap did.
struct TrembleTest : RandomPlayer {
    ~TrembleTest() override { asked = nullptr; }

    void Tap(const Target& target) override {
        const auto tapAt = [](Vector2 place) { return FormatText("tap {0} {1}", place.x, place.y); };
        const Vector2 again =
            target.position + Vector2{static_cast<float>(Roll(41) - 20), static_cast<float>(Roll(41) - 20)};
        const Ref<SceneObject> button = FindButton(again);
        Do(tapAt(target.position), target.path);
        bool hasStayed = true;  // a box that comes back asks something else
        if (Roll(4) == 0) Do("tap " + Somewhere(), "the other thumb");
        for (int32_t frames = 2 + Roll(14); frames > 0; --frames) {
            Play("run 1 frames");
            hasStayed = hasStayed && button && button->IsActive();
        }
        const bool isMeant = Engine::IsQuitting() || (hasStayed && FindButton(again) == button);
        asked = isMeant ? nullptr : &unmeant;
        Do(tapAt(again), "again");
        asked = nullptr;
    }

    std::string Findings() override {
        std::string found = RandomPlayer::Findings();
        for (const std::string& request : std::exchange(unmeant, {}))
            found += "His second tap asked for " + request + "\n";
        return found;
    }

    std::vector<std::string> unmeant;
};

TEST_F(TrembleTest, ASecondTapSpendsAndChangesNothing) {
    PlayFor(Setting("MINUTES", 15), NewAccount::Prepared);
}

}  // namespace
