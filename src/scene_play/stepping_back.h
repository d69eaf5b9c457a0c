#pragma once

/// The scene behind an open panel: its sounds are quiet, and the view stands further away. Music has fades of its own.
void StepBack(float time, float volume, float cameraZ);
void ComeBack(float time);  ///< To what the scene has set.
