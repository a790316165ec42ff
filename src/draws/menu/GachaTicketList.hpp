#pragma once
#include "draws/menu/GachaListWindow.hpp"
#include "kit/icons/ItemModelIcon.hpp"

namespace App
{

class GachaTicketListItem final : public QelComponent
{
public:
    void Initialize(const Ref<const MstGachaTicketRecord>& ticket, const Callback<void(int64_t gachaId)>& gotoGacha);

private:
    void Bind(SceneFields& fields) override;

    Handle<ItemModelIcon> _icon;
    Handle<Label> _title, _ticketNum, _limitDate, _deadLineText;
    Handle<Image> _deadLineTipsBase; // behind that text
    Handle<SceneObject> _timeLimit, _deadLine;
    Handle<ColorContainer> _textColorContainer; // "CautionLv1" and "CautionLv2"
    Handle<AppButton> _gachaButton;
};

// The tickets that the player has, what becomes of them, and the way to what they pay.
class GachaTicketList final : public GachaListWindow
{
public:
    void Initialize(GachaMenu* menu) { _menu = menu; }

private:
    void OnRefresh() override;
    void OnUpdateItem(int index, SceneObject* cell) override;

    List<Ref<const MstGachaTicketRecord>> _records;
};

} // namespace App
