#pragma once

#include <vector>

#include "engine/world/Shared.h"
#include "ui/windows/SubWindow.h"

namespace engine {
class Image;
}

class LocalizeString;
class NoticeItemData;
class NoticeSpriteList;

// The row of one notice.
class SubWindow_Notice_Item : public Component {
    DESCRIBED_COMPONENT
public:
    void SetData(const Shared<NoticeItemData>& data);
    void FadeTo(const Shared<NoticeItemData>& next);  // takes the place of the one that has gone
    void OnClickShortCut();
    void OnClickDelete();

    Shared<NoticeItemData> _data;

private:
    Ref<NoticeSpriteList> _noticeSpriteList;
    Ref<LocalizeString> _txtName;
    Ref<LocalizeString> _txtDesc;
    Ref<Image> _imgNotice;
};

// What waits for the player: the first notice of each kind. The top bar's line keeps quiet meanwhile.
class SubWindow_Notice : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void ResetItems();
    void AddNoticeItem(const Shared<NoticeItemData>& data);  // unless its kind has a row

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::noticeWindow; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;

private:
    void OnAddNoticeData(int32_t id);
    void OnRemoveNoticeData(int32_t id);

    Ref<SubWindow_Notice_Item> _itemTemplate;
    Ref<SceneObject> _onEmpty;
    std::vector<Ref<SubWindow_Notice_Item>> _items;
};
