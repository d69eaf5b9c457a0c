#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/time/date.h"

namespace QvTool {

/// What the folder of backups holds: when each slot was saved, and which records there are.
struct LocalDataMainLocalSpaceInfo {
    std::vector<std::pair<int, engine::Ticks>> dictTick;
    std::vector<std::string> classNames;
};

}  // namespace QvTool

/// Snapshots in the published format MS-NRBF, which other tools can read: a text, or the index of the backups. Whatever
/// can't be written or isn't just what is written here, throws.
namespace QvTools {

void BinarySaveTo(const std::string& data, const std::string& pathName);
void BinarySaveTo(const QvTool::LocalDataMainLocalSpaceInfo& data, const std::string& pathName);

template<class T>
T BinaryReadOf(const std::string& pathName);  ///< An empty one where there is no file.

}  // namespace QvTools
