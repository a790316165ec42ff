#pragma once
#include "core/util/SceneObjectExtensions.hpp"

#include <map>
#include <string>

namespace App
{

// The nodes that clips ask for by name. Whoever owns it clears it when the tree that is searched changes.
class NodeTransCache
{
public:
    SceneObject* GetTrans(SceneObject* root, const std::string& nodeName)
    {
        if (!root || nodeName.empty())
            return nullptr;
        if (const auto known = _nameToTrans.find(nodeName); known != _nameToTrans.end())
            return known->second; // also of another root, and none once it was destroyed
        SceneObject* found = FindTransUtil::FindFirstByName(root, nodeName);
        if (found)
            _nameToTrans.emplace(nodeName, found);
        return found;
    }
    void Clear() { _nameToTrans.clear(); }

private:
    std::map<std::string, Handle<SceneObject>> _nameToTrans;
};

} // namespace App
