#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "records/user/item_model_names.hpp"

namespace App
{

// An item and its number, as a row or as a cell: templates/ui/CostRow.json, BeforeAfter.json and ItemCell.json.
class ItemView final : public QelComponent
{
public:
    void ShowReward(const ItemModel* item);
    void ShowCost(const ItemModel* item, int64_t held); // and what would be left of so many

private:
    void Bind(SceneFields& fields) override;
    void ShowItem(const ItemModel* item);
    std::string Write(int64_t number) const;
    Label* Judged() const { return _judged ? _judged : _left ? _left : _count ? _count : _held; }

    Handle<Image> _icon;
    Handle<Label> _name, _held, _count, _left;
    Handle<Label> _judged; // its colour tells whether it is enough; unless set, what is left does, or the price
    Colour _lacking;
    std::optional<Colour> _enough; // as authored
    bool _isPlain = false; // no comma between thousands
};

} // namespace App
