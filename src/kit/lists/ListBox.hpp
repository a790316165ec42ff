#pragma once
#include "kit/lists/ListCell.hpp"
#include "kit/lists/ListKind.hpp"
#include "kit/lists/SortFilterDialogContent.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// A list of whatever the player has, to be sorted and filtered: templates/ui/ListBox.json. It knows nothing of what it
// shows; a ListKind tells:
//   _list->Initialize<Ref<WeaponData>>({
//       .GetItems = {this, [] { return Hub()->User().Weapons; }},
//       .ShowItem = {this, &Rack::ShowWeapon},
//       .OnTapItem = {this, &Rack::OnTapWeapon}});
// GearKinds.hpp has those for the player's gear.
class ListBox final : public QelComponent
{
public:
    template <class T>
    void Initialize(ListKind<T> kind)
    {
        const ListChoice choice = kind.Choice;
        const int64_t capacity = kind.Capacity;
        Start(std::make_shared<Items<T>>(std::move(kind)), choice, capacity);
    }
    void Refresh(); // when the player's things have changed; the view stays where it is
    void UpdateCells(); // when a choice among them has

    template <class T>
    const List<T>& GetItems() const // as they are shown
    {
        return std::static_pointer_cast<Items<T>>(_source)->Shown;
    }
    void Focus(int index) { _grid->Focus(index); }

    const SortParam& GetSort() const { return _choice.Sort; }
    const Ref<FilterParam>& GetFilter() const { return _filter; }
    void SetSort(const SortParam& sort); // not kept on the device, as the next one
    void SetFilter(const Ref<FilterParam>& filter);

private:
    struct Source
    {
        virtual ~Source() = default;
        virtual void Collect(const FilterParam& filter) = 0;
        virtual void Sort(const SortParam& sort) = 0;
        virtual size_t Count() const = 0; // of those that are shown
        virtual size_t CountAll() const = 0;
        virtual void Show(size_t index, SceneObject* cell) const = 0;
        virtual Text ValueText(size_t index, SortParam::Type type) const = 0;
        virtual bool IsSelected(size_t index) const = 0;
        virtual void Tap(size_t index, bool isLong) const = 0;
    };
    template <class T>
    struct Items final : Source
    {
        explicit Items(ListKind<T> kind) : Kind(std::move(kind)) {}
        void Collect(const FilterParam& filter) override
        {
            Shown = Kind.GetItems();
            All = Shown.size();
            std::erase_if(Shown, [&](const T& item) { return Kind.IsFiltering(item, filter); });
        }
        void Sort(const SortParam& sort) override
        {
            if (Kind.GetSortValue)
                SortBy(Shown, sort.Ascending, [&](const T& item) { return Kind.GetSortValue(item, sort.SortType); });
        }
        size_t Count() const override { return Shown.size(); }
        size_t CountAll() const override { return All; }
        void Show(size_t index, SceneObject* cell) const override { Kind.ShowItem(Shown[index], cell); }
        Text ValueText(size_t index, SortParam::Type type) const override
        {
            return Kind.GetValueText(Shown[index], type);
        }
        bool IsSelected(size_t index) const override { return Kind.IsSelected(Shown[index]); }
        void Tap(size_t index, bool isLong) const override
        {
            const T item = Shown[index]; // the list may change meanwhile
            (isLong ? Kind.OnPressItem : Kind.OnTapItem)(item);
        }

        const ListKind<T> Kind;
        List<T> Shown;
        size_t All = 0;
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;

    void Start(std::shared_ptr<Source> source, ListChoice choice, int64_t capacity);
    void ShowItems(bool goesToTop);
    void ShowChoice();
    void UpdateItem(int index, SceneObject* cell);
    void OnTapSort() { Run(Choose(SortFilterDialogContent::Mode::Sort)); }
    void OnTapFilter() { Run(Choose(SortFilterDialogContent::Mode::Filter)); }
    void OnTapOrder();
    Routine Choose(SortFilterDialogContent::Mode mode);

    Handle<QelUIEndlessGrid> _grid;
    Handle<AppButton> _sortButton, _orderButton, _filterButton;
    Handle<Label> _sortText, _count;
    Handle<SceneObject> _orderIcon; // points down, the way that values go
    Handle<SceneObject> _filterMark, _empty;

    std::shared_ptr<Source> _source;
    ListChoice _choice;
    Ref<FilterParam> _filter;
    int64_t _capacity = 0;
    float _width = 0; // for which the columns were counted
};

} // namespace App
