/*
 * Shows NoticeMgr's list as rows, one for each kind of notice, and follows its events while the
 * window is open. The rows change nothing themselves: a tap on delete goes to NoticeMgr, whose
 * remove event comes back here and either gives the row the next notice of its kind or closes the
 * gap. Rows are found by the serial of the notice they hold.
 */
#include "meta/mail/SubWindow_Notice.h"

#include <algorithm>

#include "engine/ui/Image.h"
#include "engine/ui/WidgetAnimator.h"
#include "lobby/bar/TopMenuBar.h"
#include "meta/mail/NoticeMgr.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"
#include "ui/widgets/SpriteLists.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(SubWindow_Notice, SubWindow, FIELDS(_itemTemplate, _onEmpty))
DESCRIBE_COMPONENT(SubWindow_Notice_Item, Component,
                   FIELDS(_noticeSpriteList, _txtName, _txtDesc, _imgNotice),
                   OPERATIONS(OnClickShortCut, OnClickDelete))

Routine SubWindow_Notice::OnProcess_Open() {
    ListenWhileOpen(NoticeMgr::eventOnAddNotice, Bind<&SubWindow_Notice::OnAddNoticeData>(this));
    ListenWhileOpen(NoticeMgr::eventOnRemoveNotice, Bind<&SubWindow_Notice::OnRemoveNoticeData>(this));
    // The template only serves as a model for AddNoticeItem; hidden, it does not stand among the
    // rows as an empty one.
    Helper_UI::SetActive(_itemTemplate, false);
    if (const Ref<TopMenuBar> bar = UIMgr::Instance()->topMenu) bar->StopNotice();
    ResetItems();
    co_return;
}

Routine SubWindow_Notice::OnProcess_Close() {
    if (const Ref<TopMenuBar> bar = UIMgr::Instance()->topMenu) bar->ReStartNotice();
    co_return;
}

void SubWindow_Notice::ResetItems() {
    // The exchange empties _items before the notices are added again. Otherwise AddNoticeItem
    // would find the old rows and skip their kinds.
    for (const Ref<SubWindow_Notice_Item>& row : std::exchange(_items, {})) Destroy(row->GetObject());
    Helper_UI::SetActive(_onEmpty, true);
    for (const Shared<NoticeItemData>& notice : NoticeMgr::Instance()->_items) AddNoticeItem(notice);
}

void SubWindow_Notice::AddNoticeItem(const Shared<NoticeItemData>& data) {
    // A further notice of the same kind stays in NoticeMgr's list without a row, until
    // OnRemoveNoticeData fetches it for the row that has become free.
    if (std::ranges::any_of(_items, [&](const auto& row) { return row->_data->_type == data->_type; }))
        return;
    const Ref<SceneObject> model = _itemTemplate->GetObject();
    _items.emplace_back(Helper_UI::ShowCopy<SubWindow_Notice_Item>(model, model->GetParent()))->SetData(data);
    Helper_UI::SetActive(_onEmpty, false);
}

void SubWindow_Notice::OnAddNoticeData(int32_t id) {
    if (const Shared<NoticeItemData> notice = NoticeMgr::Instance()->GetNoticeData(id)) AddNoticeItem(notice);
}

void SubWindow_Notice::OnRemoveNoticeData(int32_t id) {
    auto row = std::ranges::find(_items, id, [](const auto& each) { return each->_data->_serialID; });
    // A notice that stood behind another of its kind has no row, so its removal changes nothing
    // here.
    if (row == _items.end()) return;
    // The event comes after the list has changed, so this finds another notice of the kind and not
    // the one just removed.
    if (const Shared<NoticeItemData> next = NoticeMgr::Instance()->GetNoticeData((*row)->_data->_type))
        return (*row)->FadeTo(next);
    // The later notices move up, not their rows: whoever drops several taps the same cross.
    for (; std::next(row) != _items.end(); ++row) (*row)->SetData((*std::next(row))->_data);
    // `row` is now the last one. With rows A, B and C and A removed, the first two show B and C,
    // and the third is dropped.
    Destroy((*row)->GetObject());
    _items.pop_back();
    Helper_UI::SetActive(_onEmpty, _items.empty());
}

// ---- A row ----

void SubWindow_Notice_Item::SetData(const Shared<NoticeItemData>& data) {
    _data = data;
    const std::string key = NoticeMgr::Instance()->getNoticeLocalizeKey(data->_type);
    Helper_UI::SetKey(_txtName, key);
    Helper_UI::SetKey(_txtDesc, key + "_desc");
    if (_noticeSpriteList) Helper_UI::SetSprite(_imgNotice, _noticeSpriteList->GetSprite(data->_type));
}

// It may say the same as the one before.
void SubWindow_Notice_Item::FadeTo(const Shared<NoticeItemData>& next) {
    SetData(next);
    GetComponent<WidgetAnimator>()->SetTrigger("Next");
}

void SubWindow_Notice_Item::OnClickShortCut() { NoticeMgr::Instance()->DoShortCut(_data); }

void SubWindow_Notice_Item::OnClickDelete() {
    if (_data) NoticeMgr::Instance()->RemoveNotice(_data->_serialID);
}
