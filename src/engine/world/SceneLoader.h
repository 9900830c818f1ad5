#pragma once

namespace engine {

// The frame's side of scene loading; the game asks for loads through Scenes.
class SceneLoader {
public:
    static void RunDueLoads();
    // Forgets loads, the built-in list and the names of layers; sources stay.
    static void Reset();
};

}  // namespace engine
