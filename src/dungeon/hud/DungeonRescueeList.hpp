#pragma once
#include "kit/rescue/DungeonRescueeListItem.hpp"
#include "records/master/message_ids_names.hpp"
#include "records/user/rescue_names.hpp"
#include "ui/BackKey.hpp"

namespace App
{

// Who waits on this floor: once when the crew has arrived, and whenever the player asks: rescue/RescueeList.json
class DungeonRescueeList final : public QelComponent
{
public:
    void Setup(const List<Ref<RescueRequestUserDisplayData>>& rescuees); // and shows them
    void Open(const List<int64_t>& rescuedUserIds); // unless something else lies over the field
    Routine DisplayInfo(); // until it has closed
    void ForceClose();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_root, _closeBtn, _textBtn, _anim, _itemList)); }
    void WhenCreated() override;
    void WhenDisabled() override { _backKey.Pop(this); }
    void Show(MstMessageTypeEnum button);
    Routine CloseByItself();
    Routine Hide();

    Handle<SceneObject> _root;
    Handle<AppButton> _closeBtn;
    Handle<Label> _textBtn;
    Handle<ClipPlayer> _anim; // "Default", "Out"
    std::vector<Handle<DungeonRescueeListItem>> _itemList;
    BackKeyUtil _backKey;
    bool _isOpen = false;
};

} // namespace App
