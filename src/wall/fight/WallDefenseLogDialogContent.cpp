/*
 * Opens the log as a modal dialog and fills it with one item per entry. Show hands the entries and
 * the friend callback to the dialog's content, and the dialog's own routine is returned for the
 * caller to wait on.
 */
#include "wall/fight/WallDefenseLogDialogContent.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "wall/fight/WallDefenseLogItem.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WallDefenseLogDialogContent)

Routine WallDefenseLogDialogContent::Show(Logs logs, Callback<void(int64_t userId)> requestFriend)
{
    const auto dialog =
        MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::EventLogTitle), "wall/WallDefenseLogDialogContent");
    dialog->InitializeContent<WallDefenseLogDialogContent>(std::move(logs), std::move(requestFriend));
    return DialogManager::OpenModal(dialog);
}

void WallDefenseLogDialogContent::Initialize(Logs logs, const Callback<void(int64_t userId)>& requestFriend)
{
    UIUtil::SetDisplay(_emptyMessage, logs.empty());
    // The sort is stable, so entries with the same time keep the order they came in.
    std::ranges::stable_sort(logs, std::greater(), [](const auto& log) { return log->LogDateTime; });
    // Taps come long after this method has returned, so the callback is captured by copy and not
    // by reference.
    const auto ask = [this, requestFriend](int64_t userId)
    {
        if (!IsIdle())
            return; // the dialog is closing
        requestFriend(userId);
        _parentDialog->ForceClose();
    };
    for (const auto& log : logs)
        Instantiate<WallDefenseLogItem>(_item, _items)->Initialize(*log, {this, ask});
}

} // namespace App
