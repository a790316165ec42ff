/*
 * A window of prizes for one draw's stamps, the cell that shows one prize, and the content of the
 * question asked before it is taken. The window hands each cell its row, the stamps held and the
 * price, and the cell passes the same three on to the question.
 */
#pragma once
#include "draws/menu/GachaListWindow.hpp"

namespace App
{

// Something that a full card of stamps brings home.
class GachaExchangeListItem final : public QelComponent
{
public:
    // Runs again whenever the grid refills the cell, so it has to replace what an earlier row
    // left.
    void Initialize(const Ref<const MstGachaBarStampRecord>& record, int64_t totalCount, int64_t useCount);

private:
    void Bind(SceneFields& fields) override;
    void OnTapExchange();
    bool IsSpiritStockOver() const;
    void AskForRoom();

    Handle<Image> _image;
    Handle<Label> _name, _title, _num;
    Handle<RarityStarList> _rarityStars;
    Handle<SceneObject> _owned;
    Handle<WeaponTypeIcon> _weaponTypeIcon;
    Handle<GachaBarStampIcon> _barStampIcon;
    Handle<AppButton> _exchangeButton;

    SpriteManager::LoadInfo _loadInfo;
    Ref<const MstGachaBarStampRecord> _exchangeRecord;
    // Stamps held and stamps needed, as they were when the cell was last filled.
    int64_t _totalCount = 0, _useCount = 0;
};

class GachaExchangeDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    void Initialize(Ref<const MstGachaBarStampRecord> record, int64_t totalCount, int64_t useCount);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_message, _ownedNote, _beforeNum, _afterNum, _image, _barStampIcon));
    }

    Handle<Label> _message, _beforeNum, _afterNum;
    Handle<SceneObject> _ownedNote; // what comes of a coat that the player has
    Handle<Image> _image;
    Handle<GachaBarStampIcon> _barStampIcon;
    SpriteManager::LoadInfo _loadInfo;
};

class GachaExchangeList final : public GachaListWindow
{
public:
    void Initialize(int64_t gachaId, GachaMenu* menu);

private:
    void Bind(SceneFields& fields) override;
    void OnRefresh() override;
    void OnUpdateItem(int index, SceneObject* cell) override;

    Handle<Label> _description, _barStampNum;
    Handle<GachaBarStampIcon> _barStampIcon;

    int64_t _gachaId = 0, _useCount = 0; // stamps for each
    // The rows of _gachaId in cell order: the grid's index is the index here.
    List<Ref<const MstGachaBarStampRecord>> _records;
};

} // namespace App
