#pragma once
#include "core/debug/DebugMenuButtonListTree.hpp"
#include "core/QelComponent.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// Shows a menu tree: a column of buttons for the root and for every branch that is open beside it.
//   Instantiate<DebugMenu>(Template::Find("debug/DebugMenu"))->Open(Menu::Branch(…));
class DebugMenu final : public QelComponent
{
public:
    void Open(DebugMenuButtonListTree root);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_columns, _column)); }
    void EachFrame() override;
    void ShowColumns();
    void OnTap(size_t depth, int child);
    void OnTapClose(size_t depth);
    DebugMenuButtonListTree* At(size_t depth); // the open entry that deep, the root at 0

    Handle<SceneObject> _columns;
    Ref<const Template> _column;

    DebugMenuButtonListTree _root;
    std::vector<int> _shown; // the open entries as they stand on the screen
};

class DebugMenuColumn final : public QelComponent
{
public:
    void Show(const DebugMenuButtonListTree& branch, Callback<void(int)> onTap, Callback<void()> onClose);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_title, _list, _entry, _closeButton)); }

    Handle<Label> _title;
    Handle<SceneObject> _list;
    Ref<const Template> _entry;
    Handle<Button> _closeButton;
};

} // namespace App
