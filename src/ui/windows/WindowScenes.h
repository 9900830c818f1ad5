#pragma once

#include <string>

#include "assets/bundles/AssetBundleType.h"

// How the window manager treats a window.
struct WindowTraits {
    bool queued = false;          // it may take a while to open: one a frame
    bool kept = false;            // stays loaded when it is closed
    bool anywhere = false;        // opens outside the lobby too
    bool choosesBattle = false;   // what was prepared beneath it is chosen no longer
    bool notOverStory = false;    // neither opens nor stays open while one is told
    bool mustBeAnswered = false;  // the back key does not close it
};

template <class Type> struct WindowRow {
    Type type;
    const char* scene;
    AssetBundleSceneType bundle;
    WindowTraits traits = {};
};

// The table of main windows, or of sub-windows: a row for each that can be loaded.
template <class Type> struct WindowScenes {
    static std::string GetSceneName(Type type);  // empty without one
    static AssetBundleSceneType GetBundle(Type type);
    static const WindowTraits& Traits(Type type);

private:
    static const WindowRow<Type>* Find(Type type);
};
