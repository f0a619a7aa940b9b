#pragma once

/// Teaches the steps that every script knows; see script.h.
void TeachUsualSteps();
