/*
 * Fills the widgets for costs, rewards and changed values with fixed samples and opens the
 * matching windows on a tap. Enabling the component fills the rows, and each tap handler then
 * shows one kind of result on its own. Nothing is spent or gained: the question about mending
 * leads only to a second dialog. The rows and both dialogs share the constants Attack and Weight,
 * so they show the same numbers.
 */
#include "dialogs/DialogManager.hpp"
#include "kit/changes/ChangeDialogContent.hpp"
#include "kit/results/CommonAchievementPopup.hpp"
#include "kit/results/CommonCustomParamUp.hpp"
#include "kit/results/CommonCustomResultContent.hpp"
#include "kit/results/CommonItemInfoWindow.hpp"
#include "kit/results/PartRarityBreakInfoWindow.hpp"
#include "records/master/common.hpp"
#include "records/master/event.hpp"
#include "records/master/item.hpp"
#include "records/master/weapon.hpp"

namespace App
{

// Costs, rewards and changes in the scene that shows every widget: what mending a lantern would take and bring. Their
// names are known after a login.
class GalleryChanges final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_costs, _rewards, _attack, _weight, _paramUp, _popup, _itemWindow, _stepWindow));
        fields.BindOperations(this, NAMED(&GalleryChanges::OnTapMend, &GalleryChanges::OnTapScrap));
        // Nothing in this class calls the tap handlers, so these bindings are the only way to
        // reach them.
        fields.BindOperations(
            this, NAMED(&GalleryChanges::OnTapReached, &GalleryChanges::OnTapItem, &GalleryChanges::OnTapStep));
    }
    void WhenEnabled() override
    {
        _attack->Show(Attack);
        // The row inside gets its values before In starts the display.
        _paramUp->Get<ChangeRow>()->Show(Attack);
        _paramUp->In();
        _weight->Show(Weight);
        _costs->ShowCosts({Coppers(40), Goods(MstBasicItemIdEnum::StarDust, 99'000)});
        _rewards->ShowRewards(
            {Coppers(1200), Goods(MstBasicItemIdEnum::HonorMedal, 3), Goods(MstBasicItemIdEnum::FreeGem, 50)});
    }

    void OnTapMend() { Run(Mend()); }
    void OnTapScrap()
    {
        // The pairs cover two equal numbers, two different ones and some that begin at 0, so that
        // each case can be seen in one window.
        DialogManager::OpenModeless(CommonCustomResultContent::MakeSetting(
            {.WeaponMaterialNum = {{MstWeaponMaterialEnum::Blue, {12, 12}}, {MstWeaponMaterialEnum::Green, {3, 8}},
                 {MstWeaponMaterialEnum::Red, {0, 2}}, {MstWeaponMaterialEnum::Yellow, {0, 1}}},
                .GoldNum = {1200, 1450}}));
    }
    void OnTapReached()
    {
        Run(_popup->Play({.StyleId = 1101101,
            .Message = "You hold the rope now.",
            .ContributionRank = MstContributionRankEnum::SRank}));
    }
    void OnTapItem()
    {
        const Handle<CommonItemInfoWindow> window = Instantiate<CommonItemInfoWindow>(_itemWindow, GetSceneObject());
        // The callback runs after this method has returned, so it holds its own copy of the
        // handle. Closing destroys the window's whole scene object, and each tap makes a new one.
        window->Initialize(
            Coppers(40), "They sing when it rains.", {Always, [window] { window->GetSceneObject()->Destroy(); }});
    }
    void OnTapStep()
    {
        Instantiate<PartRarityBreakInfoWindow>(_stepWindow, GetSceneObject())->Initialize(true, 1101101, 2, 3);
    }
    Routine Mend()
    {
        // The routine waits here for the answer. Any button but Yes ends it without a result.
        if (co_await DialogManager::Ask(
                ChangeDialogContent::MakeQuestion("Mend the lantern?", {Attack, Weight}, {Coppers(40)}))
            == Dialog::ButtonType::Yes)
            co_yield DialogManager::OpenModal(ChangeDialogContent::MakeResult("Mended", {Attack, Weight}));
    }

    static Ref<ItemModel> Goods(MstBasicItemIdEnum id, int64_t count)
    {
        // The enum value becomes the plain ItemId, which names an item only together with the type
        // BasicItem.
        return MakeRef<ItemModel>(
            ItemModel{.ItemType = MstItemTypeEnum::BasicItem, .ItemId = int64_t(id), .ItemCount = count});
    }
    static Ref<ItemModel> Coppers(int64_t count) { return Goods(MstBasicItemIdEnum::Gold, count); }

    static inline const Change Attack{.Name = "Attack", .Before = 52, .After = 58};
    // A rise from 7 to 9 is a change for the worse here, unlike the rise of Attack, so the two
    // samples show both directions.
    static inline const Change Weight{.Name = "Weight", .Before = 7, .After = 9, .IsLessBetter = true};

    Handle<ItemList> _costs, _rewards;
    Handle<ChangeRow> _attack, _weight;
    Handle<CommonCustomParamUp> _paramUp;
    Handle<CommonAchievementPopup> _popup;
    Ref<const Template> _itemWindow, _stepWindow;
};

HOVRA_COMPONENT(GalleryChanges)

} // namespace App
