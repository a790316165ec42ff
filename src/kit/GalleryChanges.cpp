#include "dialogs/DialogManager.hpp"
#include "kit/changes/ChangeDialogContent.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"

namespace App
{

// Costs, rewards and changes in the scene that shows every widget: what mending a lantern would take and bring. Their
// names are known after a login.
class GalleryChanges final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_costs, _rewards, _attack, _weight));
        fields.BindOperations(this, NAMED(&GalleryChanges::OnTapMend));
    }
    void WhenEnabled() override
    {
        _attack->Show(Attack);
        _weight->Show(Weight);
        _costs->ShowCosts({Coppers(40), Goods(MstBasicItemIdEnum::StarDust, 99'000)});
        _rewards->ShowRewards(
            {Coppers(1200), Goods(MstBasicItemIdEnum::HonorMedal, 3), Goods(MstBasicItemIdEnum::FreeGem, 50)});
    }

    void OnTapMend() { Run(Mend()); }
    Routine Mend()
    {
        const Answer<Dialog::ButtonType> pressed;
        co_yield DialogManager::Ask(
            ChangeDialogContent::MakeQuestion("Mend the lantern?", {Attack, Weight}, {Coppers(40)}), pressed);
        if (*pressed == Dialog::ButtonType::Yes)
            co_yield DialogManager::OpenModal(ChangeDialogContent::MakeResult("Mended", {Attack, Weight}));
    }

    static Ref<ItemModel> Goods(MstBasicItemIdEnum id, int64_t count)
    {
        return MakeRef<ItemModel>(
            ItemModel{.ItemType = MstItemTypeEnum::BasicItem, .ItemId = int64_t(id), .ItemCount = count});
    }
    static Ref<ItemModel> Coppers(int64_t count) { return Goods(MstBasicItemIdEnum::Gold, count); }

    static inline const Change Attack{.Name = "Attack", .Before = 52, .After = 58};
    static inline const Change Weight{.Name = "Weight", .Before = 7, .After = 9, .IsLessBetter = true};

    Handle<ItemList> _costs, _rewards;
    Handle<ChangeRow> _attack, _weight;
};

HOVRA_COMPONENT(GalleryChanges)

} // namespace App
