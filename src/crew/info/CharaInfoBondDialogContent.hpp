#pragma once
#include "data/rules/chara/BondRewards.hpp"
#include "dialogs/DialogContent.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// What knowing a character brings, and from when on. Yes takes all that can be had now.
class CharaInfoBondDialogContent final : public DialogContent
{
public:
    static Ref<Dialog::Setting> MakeSetting(int64_t charaId);
    void Initialize(int64_t charaId);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_titleText, _totalBondPointText, _endlessGrid)); }
    void OnUpdateItem(int index, SceneObject* cell);

    Handle<Label> _titleText, _totalBondPointText;
    Handle<QelUIEndlessGrid> _endlessGrid;
    std::vector<Shared::BondReward> _items;
};

} // namespace App
