#pragma once

namespace engine {

// For tests: runs frames of a given length and puts the whole engine back to the start of the program.
//
//     struct ShopTest : ::testing::Test {
//         TestWorld world;
//     };
class Testing {
public:
    static constexpr float frameSeconds = 0.02f;  // two frames make a fixed step

    // Frames that take that much real time each.
    static void RunFrame(float realSeconds = frameSeconds);
    static void RunFrames(int count, float realSeconds = frameSeconds);
    // As many frames as it takes; at least one.
    static void RunSeconds(float realSeconds);

    // Ends all scenes (their hooks run), routines and loads; clocks, layers, lists of scenes and all Lasting
    // state are as at the program's start. The clocks are then driven by hand.
    static void Reset();
};

// A fresh engine for one test, which also leaves nothing behind.
struct TestWorld {
    TestWorld() { Testing::Reset(); }
    ~TestWorld() { Testing::Reset(); }
    TestWorld(const TestWorld&) = delete;
};

}  // namespace engine
