#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/world/Object.h"
#include "engine/world/Shared.h"

namespace engine {
struct SceneLoad;
}

// What the window manager knows of one kind of windows: main windows or sub-windows.
template <class Window, class Type> struct WindowShelf {
    struct Arrival {
        Type type;
        Shared<SceneLoad> load;  // of scenes that load in the background
        int32_t frames = 0;      // that the scene had for its window to register
    };

    struct Loaded {
        Ref<Window> window;
        std::string scene;  // that brought it
    };

    std::vector<Loaded> loaded;  // one of each type
    // The stack of open ones, in the order in which they were first opened. Each is visible or waits to be
    // shown again.
    std::vector<Ref<Window>> listed;
    std::vector<Arrival> arriving;  // scenes that were asked for and have not brought their window yet

    Ref<Window> Find(Type type) const {
        for (const Loaded& each : loaded)
            if (each.window && each.window->winType() == type) return each.window;
        return nullptr;
    }
    bool IsListed(Type type) const { return static_cast<bool>(FindListed(type)); }
    bool IsActive(Type type) const {
        const Ref<Window> window = FindListed(type);
        return window && window->isVisible();
    }
    bool IsAnyActive() const {
        return std::any_of(listed.begin(), listed.end(),
                           [](const Ref<Window>& window) { return window && window->isVisible(); });
    }
    bool IsArriving(Type type) const { return FindArrival(type) != arriving.end(); }

    void List(const Ref<Window>& window) {
        if (!IsListed(window->winType())) listed.push_back(window);
    }
    void Forget(const Ref<Window>& window) {
        std::erase_if(loaded, [&window](const Loaded& each) { return each.window == window; });
    }
    // False when it was not listed.
    bool Delist(const Ref<Window>& window) {
        const bool wasListed = IsListed(window->winType());
        std::erase(listed, window);
        return wasListed;
    }
    void RemoveArrival(Type type) {
        const auto found = FindArrival(type);
        if (found != arriving.end()) arriving.erase(found);
    }

    // Calls `act` for each listed window, also for those that are listed meanwhile; it may open and close
    // any.
    template <class Act> void ForEachListed(const Ref<Window>& except, const Act& act) {
        std::vector<Ref<Window>> seen;
        for (size_t i = 0; i < listed.size();) {
            const Ref<Window> window = listed[i];
            if (!window || window == except || std::find(seen.begin(), seen.end(), window) != seen.end()) {
                ++i;
                continue;
            }
            seen.push_back(window);
            act(window);
            i = 0;
        }
    }

    void Clear() {
        loaded.clear();
        listed.clear();
    }

private:
    Ref<Window> FindListed(Type type) const {
        for (const Ref<Window>& window : listed)
            if (window && window->winType() == type) return window;
        return nullptr;
    }
    auto FindArrival(Type type) const {
        return std::find_if(arriving.begin(), arriving.end(),
                            [type](const Arrival& arrival) { return arrival.type == type; });
    }
};
