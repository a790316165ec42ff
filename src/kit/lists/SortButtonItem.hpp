/*
 * Ties a toggle and its label to one SortParam::Type, so that the dialog can find the toggle that
 * is on and read back the type it stands for.
 */
#pragma once
#include "core/QelComponent.hpp"
#include "data/queries/lists/SortParam.hpp"
#include "ui/AppToggle.hpp"

namespace App
{

// One key, or one direction, in the dialog for sorting.
class SortButtonItem final : public QelComponent
{
public:
    void Initialize(SortParam::Type type, const std::string& typeName, ToggleGroup* group, bool isOn);
    SortParam::Type GetSortType() const { return _type; }
    Handle<AppToggle> GetToggle() const { return _toggle; }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_toggle, _dispName)); }

    Handle<AppToggle> _toggle;
    Handle<Label> _dispName;
    // Max stands here until Initialize() has given the type.
    SortParam::Type _type = SortParam::Type::Max;
};

} // namespace App
