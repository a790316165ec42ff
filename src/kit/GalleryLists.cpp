/*
 * Fills a ListBox with 400 made-up tools and shows the tapped one in a separate cell. The list
 * gets everything through callbacks: those that use this component are tied to it, the others are
 * marked Always. A tap stores the tool's Attack, by which IsSelected then finds the chosen cell.
 */
#include "kit/lists/ListBox.hpp"

namespace App
{

// A long list in the scene that shows every widget, of things that nobody owns.
class GalleryLists final : public QelComponent
{
private:
    struct Tool
    {
        int64_t Id = 0, Rarity = 0, Attack = 0;
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_list, _chosen)); }
    void WhenStarted() override
    {
        _chosen->Clear();
        _chosen->SetPicture("");
        _list->Initialize<Tool>({.GetItems = {Always, &MakeTools},
            .GetSortValue = {Always, &GetSortValue},
            .ShowItem = {Always, [](const Tool& tool, SceneObject* cell) { Show(tool, cell->Get<ListCell>()); }},
            .GetValueText = {Always, [](const Tool& tool, SortParam::Type) { return std::to_string(tool.Attack); }},
            .IsSelected = {this, [this](const Tool& tool) { return tool.Attack == _chosenAttack; }},
            .OnTapItem = {this, &GalleryLists::OnTapTool},
            .OnPressItem = {this, [this](const Tool&) { _chosen->SetLock(true); }},
            .Choice = {.SortMode = SortMode::MagicStone, .Sort = SortParam::Type::PossessionNum},
            .Capacity = 1000});
    }

    static List<Tool> MakeTools()
    {
        constexpr int64_t pictures[] = {1000, 2000, 3000, 3001, 4000, 5000, 6000, 6001, 7000, 8000, 9000, 10000, 10001};
        List<Tool> tools;
        // 401 is a prime, so the 400 values of Attack all differ, which the selection relies on;
        // ids repeat after 13 tools. For i = 3 this gives picture 3001, rarity 4 and Attack 70.
        for (int64_t i = 0; i < 400; ++i)
            tools.push_back({pictures[i % int64_t(std::size(pictures))], 1 + i % 5, i * 157 % 401});
        return tools;
    }
    static SortValue GetSortValue(const Tool& tool, SortParam::Type type)
    {
        // Anything but Rarity sorts by Attack, also PossessionNum, with which the list opens.
        return {.Value = type == SortParam::Type::Rarity ? tool.Rarity : tool.Attack, .Id = tool.Id};
    }
    static void Show(const Tool& tool, const Handle<ListCell>& cell)
    {
        cell->SetPicture("gear/" + std::to_string(tool.Id));
        cell->SetRarity(tool.Rarity);
    }
    void OnTapTool(const Tool& tool)
    {
        _chosenAttack = tool.Attack;
        Show(tool, _chosen);
        _chosen->SetValue(std::to_string(tool.Attack));
        // Comes after _chosenAttack has changed, since IsSelected compares with it.
        _list->UpdateCells();
    }

    Handle<ListBox> _list;
    Handle<ListCell> _chosen;
    // No tool has a negative Attack, so nothing is selected at first. 0 would select the first
    // tool made.
    int64_t _chosenAttack = -1;
};

HOVRA_COMPONENT(GalleryLists)

} // namespace App
