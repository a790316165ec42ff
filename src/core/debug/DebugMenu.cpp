/*
 * Shows a tree of debug entries as a row of columns, one for each open level. The chain of Child
 * indices from the root is the only record of what is open. Taps act on the tree, and EachFrame
 * rebuilds the columns once that chain differs from the one last shown.
 */
#include "core/debug/DebugMenu.hpp"

#include "core/util/TransformExtensions.hpp"
#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(DebugMenu)
HOVRA_COMPONENT(DebugMenuColumn)

void DebugMenu::Open(DebugMenuButtonListTree root)
{
    _root = std::move(root);
    // Built here directly, because a new tree may have the same open path as the old one, and
    // EachFrame would see no change.
    ShowColumns();
}

void DebugMenu::EachFrame()
{
    _root.Update();
    std::vector<int> open;
    // If child 2 of the root is open, and child 0 within it, this gives {2, 0}.
    for (const auto* entry = &_root; entry->Child >= 0; entry = &entry->List[size_t(entry->Child)])
        open.push_back(entry->Child);
    if (open != _shown)
    {
        _shown = open;
        ShowColumns();
    }
}

void DebugMenu::ShowColumns()
{
    RemoveAllChildren(_columns->GetTransform());
    for (size_t depth = 0; const auto* branch = At(depth); ++depth)
        if (!branch->List.empty())
            Instantiate<DebugMenuColumn>(_column, _columns)
                ->Show(*branch, {this, [this, depth](int child) { OnTap(depth, child); }},
                    {this, [this, depth] { OnTapClose(depth); }});
}

void DebugMenu::OnTap(size_t depth, int child)
{
    if (auto* branch = At(depth))
        branch->Press(child);
}

void DebugMenu::OnTapClose(size_t depth)
{
    // The first column has no parent to close it in, so closing it ends the whole menu.
    if (depth == 0)
        GetSceneObject()->Destroy();
    else if (auto* parent = At(depth - 1))
        parent->Child = -1;
}

DebugMenuButtonListTree* DebugMenu::At(size_t depth)
{
    DebugMenuButtonListTree* entry = &_root;
    // At(0) is the root. If the root's Child is 1 and that entry's is -1, At(1) is that entry and
    // At(2) is null, which ends the loop in ShowColumns.
    for (; depth > 0 && entry; --depth)
        entry = entry->Child < 0 ? nullptr : &entry->List[size_t(entry->Child)];
    return entry;
}

// Meant for a fresh column: it adds buttons and a close handler without removing earlier ones.
void DebugMenuColumn::Show(const DebugMenuButtonListTree& branch, Callback<void(int)> onTap, Callback<void()> onClose)
{
    _title->Text = branch.Title;
    _closeButton->OnClick.Add(std::move(onClose));
    for (int i = 0; i < int(branch.List.size()); ++i)
    {
        const auto entry = Instantiate<Button>(_entry, _list);
        entry->GetSceneObject()->GetInChildren<Label>()->Text = branch.List[size_t(i)].Title;
        // Captures i by value, so each button reports its own index.
        entry->OnClick.Add({this, [onTap, i] { onTap(i); }});
    }
}

} // namespace App
