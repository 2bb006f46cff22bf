import {changed} from '@/api/queries/changed'
import {tellFailure} from '@/shell/windows/dialog'

/** Another phone may have changed the team or its members' machines, or have left it; or the answer alone was lost. */
export const tellTeamFailure = (title: string) => (error: unknown) => {
  tellFailure(title, error)
  void changed('team', 'machinery')
}
