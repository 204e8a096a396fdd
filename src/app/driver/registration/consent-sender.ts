import { inject } from '@angular/core';
import type { Json } from '@core/models';
import type { ConsentForm } from '@core/services/drivers/consent-form';
import { DriverService } from '@core/services/drivers/driver.service';
import { MediaService } from '@core/services/media/media.service';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import type { Picture } from '@platform/images';
import { signaturePath } from '@shared/signature-field/upload-signature';

/**
 * For a field of a page: sends the consent to the background check with this drawing, or without one with the stored
 * signature. True once it is accepted; false without a form or an upload, which has been told; a refusal rejects.
 */
export function consentSender(): (drawing: Picture | null) => Promise<boolean> {
  const driverService = inject(DriverService);
  const userService = inject(UserService);
  const mediaService = inject(MediaService);
  const sessionService = inject(SessionService);

  return async (drawing) => {
    if (!(await driverService.requireConsentForm())) return false;
    const turnData = turnDataOf(driverService.turnGetFormData!);
    const driverConsentSign = drawing
      ? await signaturePath(mediaService.dataUploadImage(drawing))
      : sessionService.currentUser?.driver?.driverConsentSign;
    if (!driverConsentSign) return false;
    await driverService.updateDriverConsentSign({
      driverConsentSign,
      sendDriverApplicationCopyId: copyIdOf(userService),
      driverConsentSignName: userService.signName,
      turnData,
    });
    return true;
  };
}

/** The back end counts the four boxes from 1, and takes the first that is ticked. */
function copyIdOf(user: UserService): number | null {
  const boxes = [
    user.isCaliforniaDriver,
    user.isMinnesotaOklahomaDriver,
    user.isWashingtonDriver,
    user.isNewYorkAndMaineDriver,
  ];
  return boxes.indexOf(true) + 1 || null;
}

function turnDataOf({ disclosures }: ConsentForm): Json {
  const timestamps: Json = {};
  const turnData: Json = { timestamps };
  for (const { nameValue, type, timestamp, value } of disclosures.flatMap(({ checkboxes }) => checkboxes)) {
    if (!nameValue) continue;
    if (type === 'timestamps') timestamps[nameValue] = timestamp;
    else turnData[nameValue] = value;
  }
  return turnData;
}
