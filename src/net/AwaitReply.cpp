#include "net/AwaitReply.h"

#include "net/QWNetworkMgr.h"
#include "net/QWNetworkRequest.h"
#include "ui/windows/UIMgr.h"

bool AwaitReply(Component& owner, const std::function<void()>& send,
                const Callback<void(const ReplyOutcome&)>& answered) {
    const std::vector<Shared<QWNetworkRequest>>& queue = QWNetworkMgr::Instance()->m_RequestQueue;
    const size_t before = queue.size();
    send();
    if (queue.size() == before) return false;
    owner.Listen(queue.back()->eventAnswered, answered);
    return true;
}

bool RefuseWhileWaiting() {
    if (!QWNetworkMgr::IsWaitingRecv()) return false;
    UIMgr::Instance()->OnWaitingNetRecv();
    return true;
}
