#pragma once
#include "dialogs/Dialog.hpp"
#include "records/user/rules.hpp"

namespace App
{

// What a Tide Ribbon opens in a layer of the story, and how many are left afterwards.
class UseBookmarkCheckDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    enum class TargetType
    {
        Another,
        SIN
    };
    struct Setting
    {
        Ref<CalcBookmark::CalcResult> Result; // of the layer that the player chose
        UseBookmarkCheckDialogContent::TargetType TargetType = UseBookmarkCheckDialogContent::TargetType::Another;
    };
    void Initialize(const Setting& setting);

private:
    void Bind(SceneFields& fields) override;
    void ShowBookmark(int64_t bookmarkId);

    Handle<Label> _topMessageText, _bookmarkText, _itemNumText, _remainNumText, _recommendLevelText;
    Handle<SceneObject> _bookmarkIcon; // with all that stands beside it
    // What it opens: the story again, coats, other stories and better Salvage by the other answer; afterwards the
    // depths, a guest's Salvage and the last battle.
    std::vector<Handle<SceneObject>> _openIcons;
};

} // namespace App
