/*
 * Declares the dialog of a recipe's odds and its rows. The public MakeSetting accepts different
 * recipe types and reduces them to a title and a list of chances, which the private one turns into
 * a dialog.
 */
#pragma once
#include "dialogs/Dialog.hpp"
#include "kit/marks/CombineText.hpp"
#include "kit/Rows.hpp"
#include "workshop/stones/StoneOdds.hpp"

namespace App
{

class MagicStoneLotteryInfoListItem final : public QelComponent
{
public:
    void Initialize(const StoneChance& data);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_itemName, _itemText, _addItemText, _percentText)); }

    Handle<Label> _itemName, _itemText, _addItemText;
    Handle<CombineText> _percentText;
};

// Every stone that a recipe may give, with its chance.
class MagicStoneLotteryInfoDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    // Of either kind of recipe; none shows an empty list.
    template <class Recipe>
    static Ref<Dialog::Setting> MakeSetting(const Ref<const Recipe>& recipe)
    {
        // Two arguments select the private overload below. A missing recipe gives an empty title,
        // and GetChances is still called with it, so it has to accept none.
        return MakeSetting(recipe ? recipe->DisplayName : "", GetChances(recipe));
    }
    void Initialize(const std::string& title, const List<StoneChance>& chances);

private:
    static Ref<Dialog::Setting> MakeSetting(std::string title, List<StoneChance> chances);
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_title, _contentRoot, _row)); }

    Handle<Label> _title;
    Handle<SceneObject> _contentRoot;
    Ref<const Template> _row;
    Rows<MagicStoneLotteryInfoListItem> _items;
};

} // namespace App
