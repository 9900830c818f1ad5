#include "ui/InitUICameraToCanvas.h"

#include "engine/space/Camera.h"
#include "engine/ui/Canvas.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(InitUICameraToCanvas, Component, FIELDS(_tempCam))

void InitUICameraToCanvas::OnCreate() {
    const Ref<Camera> camera = UIMgr::Instance()->uiCamera;
    const Ref<Canvas> canvas = GetComponent<Canvas>();
    if (camera && canvas) {
        canvas->SetMode(CanvasMode::Camera);
        canvas->SetCamera(camera);
        canvas->SetPlaneDistance(4);
    }
    if (_tempCam) Destroy(_tempCam->GetObject());
}
