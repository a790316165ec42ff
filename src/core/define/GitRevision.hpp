#pragma once
#include "core/App.hpp"

#include <string>

// The source that this build was made of; empty when it was made of none.
namespace App::GitRevision
{

extern const std::string BranchName;
extern const std::string Date;

} // namespace App::GitRevision
