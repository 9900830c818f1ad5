#include "engine/scenefile/SceneStyle.h"

#include "engine/assets/AssetLoaders.h"
#include "engine/platform/Log.h"

namespace engine {

DESCRIBE_OBJECT(SceneStyle, Asset)

const SceneValue* SceneStyle::Find(std::string_view styleName) const {
    for (const SceneItem& style : styles)
        if (style.name == styleName) return &style.value;
    return nullptr;
}

namespace {

Asset* LoadStyle(const AssetFile& file) {
    std::vector<SceneProblem> problems;
    SceneStyle* style = new SceneStyle();
    style->styles = ParseStyleText(file.bytes, problems);
    for (const SceneProblem& problem : problems)
        Log::Error(std::string(file.name) + ":" + std::to_string(problem.line) + ": " + problem.text);
    return style;
}

const AssetLoaders::Registration<SceneStyle> styles{".style", &LoadStyle};

}  // namespace

}  // namespace engine
