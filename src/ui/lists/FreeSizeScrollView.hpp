#pragma once
#include "core/QelComponent.hpp"
#include "engine/Template.hpp"
#include "engine/ui/ScrollRect.hpp"

#include <map>
#include <optional>
#include <vector>

namespace App
{

// A list whose rows are made from several templates, each row as high as its own. It stands beside a ScrollRect, and
// only rows that can be seen have objects.
//   view->Initialize(true, FreeSizeScrollView::AlignType::Top);
//   view->RegisterTemplateObj(Spoken, _spokenRow);
//   view->OnDisplayItem.Add({this, &LogWindow::ShowRow});
//   view->AddItem(Spoken);
class FreeSizeScrollView final : public QelComponent
{
public:
    enum class AlignType
    {
        Top, // the oldest row stands at the upper end
        Bottom // the newest one stands at the lower end, and pushes the others up
    };
    struct Setting
    {
        float ItemSpace = 0, PaddingLeft = 0, PaddingTop = 0, PaddingBottom = 0;
        void Bind(SceneFields& fields)
        {
            fields.BindOptional(NAMED(ItemSpace, PaddingLeft, PaddingTop, PaddingBottom));
        }
    };
    static constexpr int64_t InvalidDataId = -1;

    // Each frame for every row in sight. With isSameOwner the object has shown this row before.
    Event<int64_t, int32_t, SceneObject*, bool> OnDisplayItem; // dataId, templateId, object, isSameOwner
    Event<int64_t> OnChangeHide; // the row scrolled out of sight
    Event<int64_t> OnPopItem; // the oldest row gave way to a new one

    void Initialize(bool autoCreateDataId, AlignType alignType); // forgets everything that was set up before
    void Terminate();
    void SetMaxItemNum(int num); // while there are no rows
    void SetItemSpace(float y) { _layout.ItemSpace = y; }
    void SetItemPaddingX(float left) { _layout.PaddingLeft = left; }
    void SetItemPaddingY(float top, float bottom);
    void SetAutoScrollBottom(bool isOn) { _autoScrollBottom = isOn; } // whenever the rows change
    void RegisterTemplateObj(int32_t templateId, const Ref<const Template>& source); // the first one of an id stays

    bool AddItem(int64_t dataId, int32_t templateId); // the owner makes the ids
    int64_t AddItem(int32_t templateId); // the view makes them; an invalid one when it refuses
    int64_t CreateDataId();
    void DelItem(int64_t dataId);
    void ClearItemAll();
    void MoveItem(int64_t dataId, int moveValue); // by so many places
    static bool IsValidDataId(int64_t dataId) { return dataId >= 0; }

    void MoveScrollBarTop() { ScrollTo(1); }
    void MoveScrollBarBottom() { ScrollTo(0); }
    void MoveScrollBar(int64_t dataId, bool smooth, float offsetY = 0); // so that the row begins at the upper edge
    bool IsScrollBarBottom() const;
    bool IsVisibleTopItem(int64_t dataId, float rangeY) const; // the row begins that near to the upper edge
    int64_t GetVisibleTopItem(float rangeY) const;
    Handle<ScrollRect> GetScrollRect() const { return Get<ScrollRect>(); }

private:
    struct ViewRange // from the content's upper edge downwards
    {
        float MinY = 0, MaxY = 0;
    };
    struct ItemData
    {
        int64_t DataId;
        int32_t TemplateId;
        Handle<SceneObject> ItemObj;
        ViewRange Place;
        bool IsSameOwner = false;
    };
    struct PoolData
    {
        int64_t OwnerDataId; // whose row it shows, or showed last
        bool IsFree;
        Handle<SceneObject> Object;
    };
    struct RowKind
    {
        Ref<const Template> Source;
        Vector2 Size;
        std::vector<PoolData> Pool;
    };

    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_setting)); }
    void WhenStarted() override;
    void EachFrame() override;
    void WhenDestroyed() override;

    SceneObject* Content() const;
    size_t IndexOf(int64_t dataId) const; // the number of rows, if there is none
    const ItemData* Find(int64_t dataId) const;
    bool AddItemImpl(int64_t dataId, int32_t templateId);
    void ChangeRows();
    void MeasureView();
    void ScrollTo(float share);
    void CalcItemPosition();
    ViewRange CalcViewRange() const;
    void UpdateVisibleItem(const ViewRange& view);
    void UpdateScrollMove();
    SceneObject* GetPool(ItemData& item);
    void ReleasePool(ItemData& item, bool forgets); // forgetful, the object doesn't know its row any more
    void AuditPool();

    Setting _setting, _layout; // as authored; as it holds
    std::vector<ItemData> _items; // downwards from the top, or upwards from the bottom
    int _maxItemNum = 0; // 0: any number
    std::map<int32_t, RowKind> _kinds;
    std::optional<float> _itemViewMinHeight; // the content's own
    ViewRange _lastViewRange;
    bool _forceUpdateView = false, _autoScrollBottom = false, _autoCreateDataId = true;
    std::optional<float> _scrollTarget;
    float _scrollRate = 0;
    double _lastAudit = 0;
    int64_t _lastDataId = InvalidDataId;
    AlignType _alignType = AlignType::Top;
};

} // namespace App
