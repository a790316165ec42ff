#pragma once
#include "dialogs/DialogContent.hpp"
#include "records/user/wall_defense.hpp"

namespace App
{

// The log of the wall, the last entry first. Whoever is named in it can be asked to become a friend, which closes it:
// wall/WallDefenseLogDialogContent.json
class WallDefenseLogDialogContent final : public DialogContent
{
public:
    using Logs = List<Ref<WalldefenseRewardLog>>;

    static Routine Show(Logs logs, Callback<void(int64_t userId)> requestFriend);
    void Initialize(Logs logs, const Callback<void(int64_t userId)>& requestFriend);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_items, _item, _emptyMessage)); }

    Handle<SceneObject> _items, _emptyMessage;
    Ref<const Template> _item;
};

} // namespace App
