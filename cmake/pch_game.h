// What nearly every feature includes. Only clang gains by it; a change to one of these compiles everything again.
#pragma once
#include "pch.h"
#ifdef __clang__
#include "core/enums.h"
#include "core/events.h"
#include "core/text/localization.h"
#include "core/logger.h"
#include "core/tables.h"
#include "host/anim_node.h"
#include "protocol/common.h"
#include "ui/window.h"
#endif
