#include "core/TaviUtil.h"

#include <cmath>

#include "core/ExtendUtility.h"
#include "engine/Files.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/math/Math.h"
#include "roster/ActorDataMgr.h"

DESCRIBE_COMPONENT(TaviUtil, Component, FIELDS(_checkGameObjs, _pringDiffDic))

int32_t TaviUtil::GetCastingInt(float val) { return Math::ToInt(val + _float2IntEpsilon); }

uint64_t TaviUtil::getNextUniqueID() { return ActorDataMgr::Instance()->NewSerialID_ForClientOnly(); }

bool TaviUtil::VectorEquals(const Vector3& lhs, const Vector3& rhs, float epsilon) {
    return std::abs(lhs.x - rhs.x) <= epsilon && std::abs(lhs.y - rhs.y) <= epsilon &&
           std::abs(lhs.z - rhs.z) <= epsilon;
}

std::string TaviUtil::GetThousandCommaText(int32_t data) {
    return data == 0 ? "0" : FormatInteger(data, "#,###");
}

bool TaviUtil::IsShowDebugLog() {
    if (*_bNeedCheckShowLog) {
        *_bNeedCheckShowLog = false;
        *_bShowDebugLog = Files::Exists("dfile.bin");
    }
    return *_bShowDebugLog;
}

void TaviUtil::SetLayerRecursively(const Ref<SceneObject>& target, int32_t layer) {
    ExtendUtility::SetLayerRecursively(target, layer);
}

// ---- The developer's tool ----

void TaviUtil::OnUpdate() {
    if (!_checkGameObjs) return;
    CheckGameObjs();
    _checkGameObjs = false;
}

void TaviUtil::CheckGameObjs() {
    std::map<std::string, int32_t> counts;
    for (const Scene* scene : Scenes::Loaded())
        for (const Ref<SceneObject>& root : scene->GetRoots()) {
            std::vector<Ref<SceneObject>> objects{root};
            for (size_t i = 0; i < objects.size(); ++i)
                for (const Ref<SceneObject>& child : objects[i]->GetChildren()) objects.push_back(child);
            FillDic(counts, objects);
        }
    if (!_dicGOs.empty() && _pringDiffDic)
        for (const auto& [name, count] : counts)
            if (const int32_t difference = count - _dicGOs[name]; difference > 0)
                Log::Info(FormatText("Diff GameObjs : {0} , diff {1}", name, difference));
    _dicGOs = std::move(counts);
}

void TaviUtil::FillDic(std::map<std::string, int32_t>& dic, const std::vector<Ref<SceneObject>>& objs) {
    for (const Ref<SceneObject>& object : objs) ++dic[object->name];
}
