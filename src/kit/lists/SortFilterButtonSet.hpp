#pragma once
#include "core/QelComponent.hpp"
#include "engine/Template.hpp"
#include "kit/buttons/AttributionButton.hpp"
#include "kit/buttons/TextIconButton.hpp"
#include "kit/lists/WeaponAttributionGroupButton.hpp"

#include <functional>
#include <span>

namespace App
{

// Something to be marked: a row's id, or the number of an enumeration's value.
struct SortFilterChoice
{
    int64_t Id = 0;
    std::string Name; // for texts; signs know their own
};

// One line of choices below each other's titles, any of which can be marked.
class SortFilterButtonSet final : public QelComponent,
                                  public IEventSystemAttributionButton,
                                  public IEventSystemTextIconButton
{
public:
    enum class SetType
    {
        Text,
        LongText,
        Attribution,
        WorldLayer,
        WeaponCategory // in groups, by how they strike
    };
    static constexpr size_t IconMax = 8, TextMax = 4; // in a line

    Callback<void()> OnTap; // a mark has changed

    void Initialize(SetType type, std::span<const SortFilterChoice> choices, const List<int64_t>& marked);
    void SetMarked(const List<int64_t>& marked);
    void SetAllButton(bool isSet);
    List<int64_t> GetIdList() const; // of what is marked
    bool IsAllOn() const;

    void OnTapAttributionButton(AttributionButton* button) override { Flip(button); }
    void OnTapTextIconButton(TextIconButton* button) override { Flip(button); }

private:
    struct Mark
    {
        int64_t Id = 0;
        std::function<bool()> IsOn;
        std::function<void(bool)> Set;
    };

    void Bind(SceneFields& fields) override;
    void AddGroups(std::span<const SortFilterChoice> choices);
    template <class T>
    void Add(int64_t id, const Handle<T>& button);
    template <class T>
    void Flip(T* button);

    Handle<SceneObject> _gridIcon, _gridText, _gridGroup; // the one that is used is shown
    Ref<const Template> _attributionButton, _weaponAttributionButton, _textIconButton, _checkButton;
    std::vector<Mark> _marks;
    std::vector<Handle<WeaponAttributionGroupButton>> _weaponAttributionButtons;
};

} // namespace App
