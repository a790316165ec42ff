/*
 * Builds weapons, spirits, accessories, stones and people in memory and shows each in a cell with
 * a different mark or value. WhenStarted first makes two parties, because the cells of gear and
 * people take them to tell what is in use. The link between the two is the UniqueIdx, which each
 * row counts up by itself, so changing the order of a row also changes which of its cells belong
 * to a party. Without a login nothing is made and the rows get no cells.
 */
#include "data/rules/QueryContext.hpp"
#include "kit/cells/CommonIconParam.hpp"
#include "kit/cells/ItemListItem.hpp"
#include "records/master/item.hpp"
#include "records/master/weapon.hpp"
#include "records/user/chara.hpp"

namespace App
{

// The cards of gear and people with all their marks, in the scene that shows every widget. They are nobody's.
class GalleryGear final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_weapons, _spirits, _others, _people, _cell, _personCell));
    }
    void WhenStarted() override
    {
        if (!QueryContext().Player->IsLogin())
            return;
        // The first party has gear number 1 and main spirit 2, the second has gear 3 and main
        // spirit 4. Both must exist before the Show methods run, since these pass them on.
        _party = MakeParty(1, 1, 2);
        // The list holds the same object as _party, not a second party with equal contents.
        _partys = {_party, MakeParty(2, 3, 4)};
        ShowWeapons();
        ShowSpirits();
        ShowOthers();
        ShowPeople();
    }

    static Ref<PartyData> MakeParty(int32_t partyNo, int64_t uniqueIdx, int64_t mainSpiritUniqueIdx)
    {
        const auto unit = MakeRef<PartyUnitData>();
        unit->StyleId = Tarry;
        unit->CharaId = 11010;
        // One number serves all three kinds of gear, so the weapon, spirit and accessory with this
        // UniqueIdx are all in use by the unit.
        unit->WeaponUniqueIdx = unit->SpiritUniqueIdx = unit->AccessoryUniqueIdx = uniqueIdx;
        const auto party = MakeRef<PartyData>();
        party->PartyNo = partyNo;
        party->Units = {unit};
        party->MainSpiritUniqueIdx = mainSpiritUniqueIdx;
        return party;
    }
    Handle<ItemListItem> AddCell(SceneObject* row) { return Instantiate<ItemListItem>(_cell, row); }

    void ShowWeapons()
    {
        using enum WeaponListItem::DispParam;
        // The order matters: the position gives the UniqueIdx, and the marks after the loop pick
        // cells by index. The first and third weapon are those that the parties carry.
        const std::pair<int64_t, WeaponListItem::DispParam> weapons[] = {
            {3001, Level}, {6001, Attack}, {1000, Rarity}, {10001, LimitBreak}, {8000, Level}, {4000, None}};
        int64_t uniqueIdx = 0;
        std::vector<Handle<ItemListItem>> cells;
        for (const auto& [id, param] : weapons)
        {
            const auto weapon = MakeRef<WeaponData>();
            weapon->UniqueIdx = ++uniqueIdx;
            weapon->WeaponId = id;
            weapon->UpgradeCnt = int32_t(uniqueIdx);
            weapon->LimitBreakCnt = 2;
            // Runs through the grades 2, 3, 1 and then again, so six weapons show each of the
            // three twice.
            weapon->Grade = 1 + uniqueIdx % 3;
            weapon->IsLock = uniqueIdx == 2;
            cells.push_back(AddCell(_weapons));
            cells.back()->SetWeapon(GetSceneObject(),
                {.Weapon = weapon, .DispParam = param, .PartyData = _party, .LocalPartys = _partys, .IsEdit = false});
        }
        // Index 1 is the second weapon, the locked one, so its cell shows the lock and the
        // dismantle mark together. The marks come after SetWeapon has filled the cells, and index
        // 5 needs all six entries of the table.
        cells[1]->SetCheckMarkForDismantle(true, "2");
        cells[3]->SetFrameColor(MstWeaponMaterialEnum::Red);
        cells[4]->SetDispCaution(true, CautionType::LevelNotEnough);
        cells[5]->SetSelected(true);
        // Three more cells without a weapon: one for taking gear off, one with default settings
        // and one of the type Add. They stay out of the list, so the indices above don't shift.
        AddCell(_weapons)->SetRemove();
        AddCell(_weapons)->SetWeapon(GetSceneObject(), {});
        AddCell(_weapons)->SetWeapon(GetSceneObject(), {.Type = WeaponListItem::EmptyType::Add});
    }

    void ShowSpirits()
    {
        using enum SpiritListItem::DispParam;
        const SpiritListItem::DispParam params[] = {Level, Hp, Rarity, LimitBreak, AddMaxLv, Attack};
        int64_t uniqueIdx = 0;
        std::vector<Handle<ItemListItem>> cells;
        for (const auto param : params)
        {
            const auto spirit = MakeRef<SpiritData>();
            spirit->UniqueIdx = ++uniqueIdx;
            // Takes four ids in turn, beginning with 40002: the fourth spirit has 40001 and the
            // fifth has 40002 again.
            spirit->SpiritId = 40001 + uniqueIdx % 4;
            spirit->Lv = int32_t(uniqueIdx) * 3;
            spirit->LimitBreakCnt = 3;
            spirit->InitRarityWhenAcquisition = 2;
            // Gives 1, 2, 0 and repeats, so spirits without any evolution are among them.
            spirit->EvolutionCnt = int32_t(uniqueIdx % 3);
            spirit->IsLock = uniqueIdx == 3;
            cells.push_back(AddCell(_spirits));
            cells.back()->SetSpirit(
                {.Spirit = spirit, .DispParam = param, .PartyData = _party, .LocalPartys = _partys});
        }
        // The fifth and sixth cells take the special states, and the last one carries both the
        // caution and the extra text.
        cells[4]->SetSpiritCantDismantleCover(true, false);
        cells[5]->SetDispCaution(true);
        cells[5]->SetDisplayText(true, true, "+120");
    }

    void ShowOthers()
    {
        using enum AccessoryListItem::DispParam;
        for (const auto param : {Attack, Defense, Rarity})
        {
            const auto accessory = MakeRef<AccessoryData>();
            // Both ids come from the number of the shown value, so the three accessories differ.
            // The 1 keeps a value numbered 0 from giving the UniqueIdx 0.
            accessory->UniqueIdx = 1 + int64_t(param);
            accessory->AccessoryId = 70001 + int64_t(param);
            AddCell(_others)->SetAccessory(
                {.Accessory = accessory, .DispParam = param, .PartyData = _party, .LocalPartys = _partys});
        }
        for (int64_t i = 0; i < 3; ++i)
        {
            const auto stone = MakeRef<MagicStoneData>();
            stone->MagicStoneId = 210001 + i;
            stone->Count = 5;
            MagicStoneListItem::Setting setting{
                .MagicStone = stone, .DispParam = MagicStoneListItem::DispParam::Rarity, .IsDisplayNum = i == 2};
            // Each of the three stones shows another case: the first a selected number, the second
            // one that is equipped, the third its count.
            if (i == 1)
                setting.EquipNumDict[stone->MagicStoneId] = 1;
            const auto cell = AddCell(_others);
            cell->SetMagicStone(setting);
            // Has to follow SetMagicStone, whose setting asks for Rarity in every cell.
            if (i == 0)
                cell->GetMagicStoneItem()->SetDispParam(MagicStoneListItem::DispParam::SelectNum, 2);
        }
    }

    void ShowPeople()
    {
        using Key = SortParam::Type;
        for (const Key key : {Key::Lv, Key::Rarity, Key::Might, Key::AlphabeticalOrder, Key::PanelPoint, Key::Camp})
        {
            static constexpr int64_t styles[] = {Tarry, 1101100, 1101200};
            const auto style = MakeRef<PlayerStyleData>();
            // The number of cells already in the row picks the style, so the three take turns as
            // the row grows. In an empty row the first and fourth person are Tarry, the style that
            // the units of both parties have.
            style->StyleId = styles[_people->Children().size() % std::size(styles)];
            style->InitRarityWhenAcquisition = 3;
            // PanelPoint leaves the join status at its default, which gives one cell of somebody
            // who hasn't joined for good.
            if (key != Key::PanelPoint) // the others are there
                style->CurJoinStatus = PlayerStyleData::JoinStatus::Permanent;
            SceneObject* cell = Instantiate(_personCell, _people);
            cell->GetInChildren<CharacterIcon>(true)->InitializeByStyleId(GetSceneObject(), style->StyleId);
            cell->GetInChildren<CommonIconParam>(true)->Initialize({.DispMode = CommonIconParam::Mode::Character,
                .StyleItemSetting = {.StyleData = style, .SortParam = key, .IsEdit = true},
                .CurrentParty = _party,
                .LocalPartys = _partys});
        }
    }

    static constexpr int64_t Tarry = 1101000;

    Handle<SceneObject> _weapons, _spirits, _others, _people;
    Ref<const Template> _cell, _personCell;
    Ref<PartyData> _party;
    List<Ref<PartyData>> _partys;
};

HOVRA_COMPONENT(GalleryGear)

} // namespace App
