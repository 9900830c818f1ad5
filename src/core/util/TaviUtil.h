#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/math/Vector3.h"
#include "engine/world/Component.h"
#include "engine/world/Lasting.h"

// Small helpers for everybody. As a component in a scene it is a developer's tool: it holds switches for
// debugging, counts the scene objects which came since the last count, and plays rewards without a server.
class TaviUtil : public Component {
    DESCRIBED_COMPONENT
public:
    // Added before a float is cut to an int, so that 2.9999 counts as 3. Slower than this is no movement.
    static constexpr float _float2IntEpsilon = 0.001f;
    static int32_t GetCastingInt(float val);

    // The shared text builder: emptied, filled and read at once.
    inline static std::string _sb;
    inline static Lasting<int32_t> _LayerUI;  // the layer of the interface; the window manager stores it

    static uint64_t getNextUniqueID();  // for items that the server does not know
    static bool VectorEquals(const Vector3& lhs, const Vector3& rhs, float epsilon);
    static std::string GetThousandCommaText(int32_t data);
    // A file "dfile.bin" in the data folder asks for it. Looked for once in a run.
    static bool IsShowDebugLog();
    static void SetLayerRecursively(const Ref<SceneObject>& target, int32_t layer);

    // ---- The developer's tool ----

    int32_t debugActor = 0;
    int32_t debugskillid = 0;
    bool showdmg = false;
    bool showSkillAreaEffect = false;
    bool showTargetSelectLog = false;
    bool showProbRandLog = false;
    bool showKnockBackTime = false;
    std::string debugBundle;
    bool _checkGameObjs = false;  // count in the next frame
    bool _pringDiffDic = false;   // and log what grew

    void CheckGameObjs();
    static void FillDic(std::map<std::string, int32_t>& dic, const std::vector<Ref<SceneObject>>& objs);

    // The switches of the component, for code that has none at hand.
    inline static Lasting<int32_t> _debugActorID;
    inline static Lasting<int32_t> _debugskillid;
    inline static Lasting<bool> _showdmg;
    inline static Lasting<bool> _showSkillAreaEffect;
    inline static Lasting<bool> _showTargetSelectLog;
    inline static Lasting<bool> _showProbRandLog;
    inline static Lasting<bool> _showKnowckBackTime;
    inline static Lasting<std::string> _debugBundle{"weapon"};

    // Act as if the server had granted the reward of a mission. They need the component in the scene.
    static void TestSendMissionDailyReward(int32_t id);
    static void TestSendGuideMissionReward(int32_t id);
    static Routine FakeRecvReward(int32_t id, float delay);
    static Routine FakeRecvGuideReward(int32_t id, float delay);

protected:
    void OnEnable() override { *_debugBundle = debugBundle; }
    void OnStart() override;
    void OnUpdate() override;

private:
    void CopySwitches();

    inline static Lasting<Ref<TaviUtil>> _instance;  // the one that started last
    inline static Lasting<bool> _bShowDebugLog;
    inline static Lasting<bool> _bNeedCheckShowLog{true};
    std::map<std::string, int32_t> _dicGOs;
};
