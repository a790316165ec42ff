#pragma once
#include "data/queries/lists/SortParam.hpp"
#include "dialogs/TaskComponent.hpp"
#include "kit/cells/StillThumbnail.hpp"
#include "records/user/progress.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// The pictures of people in their coats, one a coat.
class StyleAlbum final : public TaskComponent
{
public:
    Callback<void(int64_t stillId)> OnTapIcon;

    void Initialize(AlbumMode mode);

private:
    struct StyleStill
    {
        Ref<StillData> Data; // the earliest date for one that the player doesn't have
        std::string CharaSortName;
        bool IsHaving = false;
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void CollectStills();
    void Sort();
    void UpdateOrder();
    void OnUpdateItem(int index, SceneObject* item);
    void OnTapOrder();
    Routine AskSort();

    Handle<QelUIEndlessGrid> _endlessGrid;
    Handle<AppButton> _sortButton, _orderButton;
    Handle<Label> _countText, _sortText, _orderText;
    Handle<SceneObject> _numBadge, _emptyText;

    AlbumMode _mode = AlbumMode::Browse;
    std::vector<StyleStill> _stillList;
    Ref<SortParam> _sortParam;
};

} // namespace App
