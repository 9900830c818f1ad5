#include "engine/space/Shader.h"

#include <algorithm>
#include <deque>
#include <map>
#include <set>

#include "engine/world/Lasting.h"

namespace engine {

DESCRIBE_OBJECT(Shader, Asset, properties, kind, outline, rim, code, levelOfDetail, isSupported)

namespace {

Lasting<std::set<std::string, std::less<>>> globalKeywords;
Lasting<int32_t> maximumLevelOfDetail{INT32_MAX};

// Never reset: numbers are looked up once and kept.
struct PropertyNames {
    std::map<std::string, int32_t, std::less<>> ids;
    std::deque<std::string> names;
};
PropertyNames& Properties() {
    static PropertyNames properties;
    return properties;
}

}  // namespace

Ref<Shader> Shader::Create(std::string name, std::vector<std::string> properties) {
    Shader* shader = new Shader();
    shader->name = std::move(name);
    shader->properties = std::move(properties);
    return shader;
}

bool Shader::HasProperty(std::string_view property) const {
    return std::find(properties.begin(), properties.end(), property) != properties.end();
}

int32_t Shader::PropertyId(std::string_view property) {
    PropertyNames& known = Properties();
    const auto found = known.ids.find(property);
    if (found != known.ids.end()) return found->second;
    const int32_t id = static_cast<int32_t>(known.names.size());
    known.names.emplace_back(property);
    known.ids.emplace(property, id);
    return id;
}

const std::string& Shader::PropertyName(int32_t id) {
    static const std::string none;
    const PropertyNames& known = Properties();
    return id < 0 || static_cast<size_t>(id) >= known.names.size() ? none
                                                                   : known.names[static_cast<size_t>(id)];
}

void Shader::EnableKeyword(const std::string& keyword) { globalKeywords->insert(keyword); }
void Shader::DisableKeyword(const std::string& keyword) { globalKeywords->erase(keyword); }
bool Shader::IsKeywordEnabled(std::string_view keyword) { return globalKeywords->contains(keyword); }
int32_t Shader::GetMaximumLevelOfDetail() { return *maximumLevelOfDetail; }
void Shader::SetMaximumLevelOfDetail(int32_t level) { *maximumLevelOfDetail = level; }

}  // namespace engine
