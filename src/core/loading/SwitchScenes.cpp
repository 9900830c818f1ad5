/*
 * Loads the scene with the index sceneNum on Press, and disables the button if that scene is
 * already active.
 */
#include "core/loading/SwitchScenes.h"

#include "engine/platform/Log.h"
#include "engine/ui/Button.h"
#include "engine/world/Scene.h"

DESCRIBE_COMPONENT(SwitchScenes, Component, FIELDS(sceneNum), OPERATIONS(Press))

void SwitchScenes::OnStart() {
    if (Scenes::ActiveSceneIndex() == sceneNum) GetComponent<Button>()->SetInteractive(false);
}

void SwitchScenes::Press() {
    if (sceneNum < 0)
        Log::Error("no negative scenes");
    else if (sceneNum >= Scenes::Count())
        Log::Error("scene doesn't exist");
    else
        Scenes::Load(sceneNum);
}
